using Harbinet.Foundation;

namespace Harbinet.Support;

/// <summary>An entry in the list of subjects.</summary>
public abstract class HelpDeskFaqSection : Component
{
    public FaqSection section = null!;

    public event EventHandler<SingleEventArgs<FaqSection>>? Enter;

    public void Fill(FaqSection section)
    {
        ArgumentNullException.ThrowIfNull(section);
        this.section = section;
        OnFill(section);
    }

    public void FireEnter() => Enter?.Invoke(this, new(section));

    protected abstract void OnFill(FaqSection section);
}

public sealed class DefaultHelpDeskFaqSection : HelpDeskFaqSection
{
    const string UsualIcon = "icons/help";

    public TextLabel title = null!;
    public Image icon = null!;

    public static Element Build() => Driven<DefaultHelpDeskFaqSection>(static it => Well(
        Icon(UsualIcon, 88).At(new Vector2(0, 0.5f), 80).Out<Image>(image => it.icon = image),
        Text("", 34, align: TextAlignment.CapitalLeft).Fill(152, 0, 84, 0).Out<TextLabel>(label => it.title = label),
        Icon("glyphs/back", 44, Color.Hex("B98E55")).At(new Vector2(1, 0.5f), -52).Mirrored()))
        .Pressable<DefaultHelpDeskFaqSection>(static it => it.FireEnter());

    protected override void OnWakeUp()
    {
        if (title is null)
            Log.Error($"{this}: fill required 'title' field from inspector");
    }

    protected override void OnFill(FaqSection section)
    {
        title.Text = section.name;
        icon.Sprite = Sprites.Get(section.icon is [_, ..] known ? known : UsualIcon);
        SceneObject.Name = $"section {section.icon[(section.icon.LastIndexOf('/') + 1)..]}";
    }
}
