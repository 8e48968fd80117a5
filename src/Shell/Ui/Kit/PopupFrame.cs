namespace Harbinet.Ui;

/// <summary>How much room a popup needs.</summary>
/// <param name="Size">The panel.</param>
/// <param name="Headroom">What stands out above the panel: a ribbon, a trophy.</param>
/// <param name="Aside">How far right of the middle it lies.</param>
public readonly record struct PopupShape(Vector2 Size, float Headroom = 60, float Aside = 0)
{
    /// <summary>A panel of the usual width, which suits an upright window.</summary>
    public static PopupShape OfHeight(float height, float headroom = 60) => new(new Vector2(972, height), headroom);
}

/// <summary>Keeps a popup in the middle of the window, at a size that suits it. A tall one ducks while a toast shows.</summary>
public sealed class PopupFrame : WindowFollower
{
    const string PanelName = "panel";

    /// <summary>In units a second: it is out of the way when the toast has grown.</summary>
    const float DuckingSpeed = 900;

    /// <summary>A toast that reaches further down was put there on purpose, and would leave a popup too little room.</summary>
    const float LowestToast = 240;

    Func<PopupShape> shape = null!;
    RectTransform place = null!;
    ToastV2? toast;

    /// <summary>What stays free at the top of the window.</summary>
    float ceiling = Theme.Margin;

    /// <param name="shape">Asked anew whenever the window changes. Without one the content gets the whole window.</param>
    public static Element Around(Element content, Func<PopupShape>? shape) => parent =>
    {
        var frame = Kit.Area(Kit.Area(Kit.Area(content).Named(PanelName)))(parent);
        if (shape is not null)
            frame.AddComponent<PopupFrame>(it => (it.shape, it.place) = (shape, (RectTransform)frame.Transform.Children[0]));
        return frame;
    };

    /// <summary>Gives the framed popup below the object the motion with which all popups come and go.</summary>
    public static PopupTweenScaleAndFade Animate(SceneObject popup, CanvasGroup faded) =>
        popup.AddComponent<PopupTweenScaleAndFade>(it => (it.toScale, it.toFade) = ([popup.Find(PanelName)!.Transform], faded));

    public override void FindPlace()
    {
        var (size, headroom, aside) = shape();
        var room = RectTransform.Size - new Vector2(2 * Theme.Margin);
        var fitting = room / new Vector2(size.X + 2 * MathF.Abs(aside), size.Y + headroom);
        // Near a square, units are small and there is room to spare. A popup grows into it, but keeps clear of the edges and the top bar.
        var roominess = MathF.Sqrt(MathF.Min(RectTransform.Width, RectTransform.Height) / 1080);
        var grown = MathF.Min(roominess, MathF.Min(fitting.X * 0.92f, fitting.Y * 0.82f));
        var scale = MathF.Min(MathF.Max(1, grown), MathF.Min(fitting.X, fitting.Y));
        var height = size.Y + headroom;
        scale = MathF.Min(scale, (RectTransform.Height - Theme.Margin - ceiling) / height);
        var lowered = MathF.Max(0, ceiling - (RectTransform.Height - height * scale) / 2);
        place.AnchorMin = place.AnchorMax = new Vector2(0.5f);
        place.SizeDelta = size;
        place.AnchoredPosition = new Vector2(aside, -headroom / 2) * scale - new Vector2(0, lowered);
        place.LocalScale = new Vector3(scale, scale, 1);
    }

    protected override void OnStart() => toast = SceneManager.FindComponent<ToastV2>();

    protected override void OnLateUpdate()
    {
        var wanted = toast.OrNull()?.Reach is { } reach and > 0 and < LowestToast ? reach + Theme.ButtonGap : Theme.Margin;
        if (wanted == ceiling)
            return;
        var step = DuckingSpeed * Time.DeltaTime;
        ceiling = Math.Clamp(wanted, ceiling - step, ceiling + step);
        FindPlace();
    }

    protected override void OnRectChanged() => FindPlace();
}
