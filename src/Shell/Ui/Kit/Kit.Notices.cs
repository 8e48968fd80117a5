namespace Harbinet.Ui;

public static partial class Kit
{
    /// <summary>The room that a <see cref="NoticePanel"/> needs.</summary>
    public static PopupShape NoticeShape => PopupShape.OfHeight(880);

    /// <summary>The paper of a short notice: a picture, a few muted lines, and its buttons side by side.</summary>
    /// <param name="picture">One of the folder "notices".</param>
    /// <param name="lines">Usually a <see cref="NoticeText"/>.</param>
    public static Element NoticePanel(string picture, string title, Action? close, Element lines, params Element[] buttons) =>
        NoticePanel(Icon($"notices/{picture}", 330).At(new Vector2(0.5f, 1), 0, -272), title, close, lines, buttons);

    /// <param name="picture">Placed in the upper 450 of the paper.</param>
    public static Element NoticePanel(Element picture, string title, Action? close, Element lines, params Element[] buttons) =>
        PopupPanel(title, close, false,
            picture,
            Area(lines).Fill(72, 204, 72, 456),
            WideRow(Theme.ButtonGap, [.. buttons.Select(static button => button.Layout(width: 0, flexibleWidth: 1))]).Bottom(126, 52, 56));

    public static Element NoticeText(string text) => Text(text, 36, Theme.Muted, wrap: true).Named("description");

    /// <summary>Stands where a list would, when the server hasn't sent it.</summary>
    public static Element FailedNotice(Action retry) => Area(
        Icon("notices/cut-cable", 400).At(new Vector2(0.5f), 0, 150),
        Text("serverNotRespondingRetry".GetLocalization(), 36, Theme.Muted, wrap: true).Size(700, 110).At(new Vector2(0.5f), 0, -110),
        SunButton("loading_error_retry".GetLocalization(), retry, "glyphs/refresh")
            .Named("retry").Size(480, 120).At(new Vector2(0.5f), 0, -250));

    /// <summary>The sign that something is under way.</summary>
    public static Element BusySign(float size, Color color) => Icon("ui/spinner", size, color).With<TurningInSteps>();
}

/// <summary>Turns its object an eighth at a time, so that most frames need no drawing.</summary>
sealed class TurningInSteps : Component
{
    protected override void OnUpdate()
    {
        var angle = -45f * ((long)(Time.RealtimeSinceStartup * 8) % 8);
        if (angle != Transform.LocalRotation)
            Transform.LocalRotation = angle;
    }
}

/// <summary>Shows a <see cref="Popup"/> for as long as its object is active.</summary>
public sealed class PopupWhileActive : Component
{
    Popup? popup;

    public Func<PopupShape> Shape { get; set; } = static () => Kit.NoticeShape;

    public Func<Element> Content { get; set; } = null!;

    protected override void OnStart() => Open();

    protected override void OnEnable()
    {
        // The first showing waits for the start, when everything around it is awake.
        if (popup is not null)
            Open();
    }

    protected override void OnDisable() => Destroy(popup?.SceneObject);

    void Open() => popup = Popup.Open(Transform, Name + " dialog", Shape, Content());
}
