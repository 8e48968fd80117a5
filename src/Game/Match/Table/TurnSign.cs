using System.Collections;

namespace ZivazoV2;

/// <summary>Tells the player whose turn it is. Whoever tries a card that can't be played reads here, for a moment, what must be.</summary>
public sealed class TurnSign : Component
{
    const float AdviceTime = 2;
    const float Margin = 32;
    const float LeastWidth = 216;

    TextLabel label = null!;
    Routine? advice;

    public static Element Build() => Picture("ui/pill-sun").Size(LeastWidth, 66).Named("your-turn").Hidden()
        .Containing(Text("", 30, Theme.OnSun, FontWeight.ExtraBold).Fill(16, 4, 16, 0))
        .With<TurnSign>();

    protected override void OnWakeUp() => label = GetComponentInChildren<TextLabel>(includeInactive: true)!;

    /// <summary>Appears, and says that it is the player's turn.</summary>
    protected override void OnEnable()
    {
        Write("table_your_turn");
        Transform.TweenPunchScale(new Vector3(0.12f, 0.12f, 0), 0.3f);
    }

    public void Advise(string key)
    {
        advice?.Stop();
        advice = StartRoutine(ShowAdvice(key));
    }

    IEnumerator ShowAdvice(string key)
    {
        Write(key);
        yield return new WaitForSeconds(AdviceTime);
        Write("table_your_turn");
    }

    void Write(string key)
    {
        label.Text = key.GetLocalization();
        RectTransform.SizeDelta = RectTransform.SizeDelta with { X = MathF.Max(LeastWidth, label.PreferredWidth + 2 * Margin) };
    }
}
