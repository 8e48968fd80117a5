using System.Collections;

namespace Harbinet.Restaurant;

/// <summary>An explanation in pages, which turn at a press.</summary>
public abstract class PageTutorial : Component
{
    const double TurnSeconds = 1, KnobSeconds = 0.3;

    static readonly Color Seen = new(0.53f, 0.58f, 0.61f);

    public PhraseLocalizationRichTextUI title = null!, description = null!;

    /// <summary>They keep the last page's texts while those go out of sight.</summary>
    public PhraseLocalizationRichTextUI titleFake = null!, descriptionFake = null!;

    public List<string> keysTitle = [], keysDescription = [];
    public Image[] knobs = [];
    public Color knobColor = Color.Black;
    public Animator? animator;
    public string trigger = "Turn";

    /// <summary>Tells the page that is coming.</summary>
    public SceneEvent<int> pageTurned = new();

    protected int index;
    Routine? turning;

    protected bool IsTurning => turning is { IsRunning: true };

    public virtual void Pressed()
    {
        if (index < keysTitle.Count && !IsTurning)
            turning = StartRoutine(SetNewTranslation());
    }

    protected override void OnStart() => Pressed();

    protected virtual void OnLastPage() { }

    IEnumerator SetNewTranslation()
    {
        if (index > 0)
            knobs[index - 1].TweenColor(Seen, KnobSeconds);
        knobs[index].TweenColor(knobColor, KnobSeconds);
        Keep(titleFake, title);
        Keep(descriptionFake, description);
        title.SetAndUpdate(keysTitle[index]);
        description.SetAndUpdate(keysDescription[index]);
        pageTurned.Invoke(index);
        index++;
        if (index == keysTitle.Count)
            OnLastPage();
        animator?.SetTrigger(trigger);
        yield return new WaitForSeconds(TurnSeconds);
    }

    static void Keep(PhraseLocalizationRichTextUI fake, PhraseLocalizationRichTextUI real) => fake.SetAndUpdate(real.PhraseName ?? "");
}

/// <summary>The short form goes after its last page.</summary>
public sealed class FoodPalaceShortTutorialController : PageTutorial
{
    public override void Pressed()
    {
        if (index < keysTitle.Count || IsTurning)
        {
            base.Pressed();
            return;
        }

        if (index > keysTitle.Count)
            return;
        index++;
        ServiceLocator.NavigationSystem.NavigateBackImmediate();
        SceneObject.SetActive(false);
    }
}
