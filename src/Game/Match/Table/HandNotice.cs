namespace ZivazoV2;

/// <summary>
/// One line about the local player's own turn or cards. It lies on the foot of the hand, where the eyes are and no index is, and so
/// waits while the cards of the hand fly.
/// </summary>
public sealed class HandNotice : Component
{
    const float Height = 84;
    const float TextSize = 36;
    const float WidestText = 880;

    Func<bool>? holds;
    SceneObject? shown;

    public CardsOwner Cards { get; set; } = null!;

    public bool IsSpeaking => holds is not null;

    /// <summary>For that long, or until something else is said.</summary>
    public void Say(string icon, string text, float seconds)
    {
        double? end = null;
        Show("ui/pill-dark", Icon(icon, 58), text, () => Time.RealtimeSinceStartup < (end ??= Time.RealtimeSinceStartup + seconds));
    }

    public void SayWhile(string icon, string text, Func<bool> isTrue) => Show("ui/pill-dark", Icon(icon, 58), text, isTrue);

    public void Warn(string text, Func<bool> isTrue) => Show("ui/name-coral", Icon("glyphs/clock", 46), text, isTrue);

    protected override void OnUpdate()
    {
        if (holds is null)
            return;
        shown!.SetActive(!Cards.IsHandMoving);
        if (Cards.IsHandMoving || holds())
            return;
        holds = null;
        Transform.Clear();
    }

    void Show(string ground, Element sign, string text, Func<bool> isTrue)
    {
        holds = isTrue;
        Transform.Clear();
        TextLabel label = null!;
        var pill = Area(
                Around("ui/shadow-button", 0.5f, 0.7f),
                Picture(ground).Fill(),
                sign.At(new Vector2(0, 0.5f), 54, 2),
                WhiteText(text, TextSize, FontWeight.Bold).Fill(92, 2, 32, 0).Out<TextLabel>(built => label = built))
            .Size(WidestText, Height).Named("hand-notice")(Transform).RectTransform!;
        pill.SizeDelta = new Vector2(MathF.Min(label.PreferredWidth, WidestText) + 132, Height);
        pill.TweenPunchScale(new Vector3(0.06f, 0.06f, 0), 0.25f);
        shown = pill.SceneObject;
        shown.SetActive(!Cards.IsHandMoving);
    }
}
