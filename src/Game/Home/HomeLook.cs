namespace Harbinet.Home;

/// <summary>The faces that features have on the home. Each has a <see cref="HomeSlot"/> by which it can be taken away.</summary>
public static class HomeLook
{
    public static readonly Vector2 SideButtonSize = new(146, 150);

    /// <summary>A round button at the edge of the home with a word under it. Its texts are called "Caption", its picture "Icon".</summary>
    /// <param name="isHot">The caption is sunny, as the time of an offer is.</param>
    public static Element SideButton(string icon, string caption, Action? pressed, bool isHot = false) => parent =>
    {
        var built = Area(Area(
                Area(Around("ui/shadow-round", 0.6f, 0.7f), Picture("ui/round-dark").Fill())
                    .Size(128, 136).At(new Vector2(0.5f, 1), 0, -68),
                Icon(icon, 94).Named("Icon").At(new Vector2(0.5f, 1), 0, -58),
                Picture(isHot ? "ui/pill-sun" : "ui/pill-dark").Size(146, 42).At(new Vector2(0.5f, 0), 0, 24).Containing(
                    Text(caption, Theme.SmallestText + 1, isHot ? Theme.OnSun : Color.White).Named("Caption").Fill(8, 2, 8, 0)
                        .Out<TextLabel>(static label => label.MinSize = 18)))
            .Named("Face").Blocking()).Size(SideButtonSize.X, SideButtonSize.Y).Named(icon[(icon.LastIndexOf('/') + 1)..])
            .Pressable(pressed, hitsItself: false).With<HomeSlot>()(parent);
        built.AddComponent<SideButton>(it => it._rectTransform = (RectTransform)built.Transform.GetChild(0));
        return built;
    };

    /// <summary>A few words that hang over a side button: a time or a call.</summary>
    public static Element Tag() =>
        Pill("sun", Text("", Theme.SmallestText, Theme.OnSun, FontWeight.ExtraBold).Fill(-14, 0, -14, 0)).Size(112, 36)
            .At(new Vector2(0.5f, 1), 0, -4);

    /// <summary>Has room for days and hours.</summary>
    public static Element TimeTag() => Tag().Size(140, 36).Out<TextLabel>(static label => label.MinSize = 18);

    /// <summary>A tile in the middle of the home: picture at the left when it lies, on top when it stands.</summary>
    /// <param name="color">Sun, violet, blue, green, teal or rose.</param>
    /// <param name="status">A timer or a bar, 300 by 48.</param>
    public static Element Tile(
        string color, string picture, string title, string subtitle, Action? pressed, Element? status = null) => Area(Area(
                Ground(color, new(0, 0.5f, 124), new(0.5f, 1, 0, -130)),
                Picture(picture).Size(222, 200).In(new(0, 0.5f, 126, 0), new(0.5f, 1, 0, -132, 1.04f)),
                Area(
                    Caption(WhiteText(title, 48).Named("Title"), 56, 54, -66),
                    Caption(WhiteText(subtitle, 27, FontWeight.Bold).Named("Subtitle"), 36, 6, -112)).Fill().Named("Captions"),
                Area(status ?? Area()).Size(300, 48).Named("Status").In(new(0, 0.5f, 428, -46), new(0.5f, 0, 0, 58, 0.74f)))
            .Named("Face")).Named(picture[(picture.LastIndexOf('/') + 1)..]).Pressable(pressed).With<HomeSlot>();

    /// <summary>The coloured ground of a tile, with the light that shines behind its picture.</summary>
    public static Element Ground(string color, Spot lightUpright, Spot lightWide) => Area(
        Around("ui/shadow-button", 0.8f, 0.7f),
        Picture($"home/ground-{color}").Fill(),
        Window(Picture("home/shine", Color.White.WithAlpha(color == "sun" ? 0.6f : 0.3f)).In(lightUpright, lightWide))
            .Fill(12, 24, 12, 12));

    /// <summary>Three stars that twinkle a few times and then rest.</summary>
    public static Element Sparkles() => Area(Star(-50, 44, 30, 0), Star(52, 30, 22, 0.3), Star(30, 58, 16, 0.6));

    static Element Star(float x, float y, float size, double delay) => Icon("ui/confetti-star", size, Theme.Candle)
        .At(new Vector2(0.5f), x, y).Do(star => star.Transform.TweenScale(0.3f, 0.45).SetLoops(6, LoopType.Yoyo).SetDelay(delay));

    static Element Caption(Element text, float height, float upright, float wide) => text.Shaped((rect, isWide) =>
    {
        rect.AnchorMin = rect.AnchorMax = new Vector2(isWide ? 0.5f : 0, 0.5f);
        (rect.SizeDelta, rect.AnchoredPosition) =
            (new Vector2(isWide ? 220 : 310, height), new Vector2(isWide ? 0 : 433, isWide ? wide : upright));
        rect.GetComponent<TextLabel>()!.Alignment = isWide ? TextAlignment.CapitalCenter : TextAlignment.CapitalLeft;
    });
}

/// <summary>
/// The place of a tile or side button. Its object stays active while it is away, so the feature's components go on listening.
/// </summary>
public sealed class HomeSlot : Component
{
    public bool IsShown
    {
        get => !SceneObject.GetOrAdd<LayoutElement>().IgnoreLayout;
        set
        {
            SceneObject.GetOrAdd<LayoutElement>().IgnoreLayout = !value;
            Transform.GetChild(0).SceneObject.SetActive(value);
            GetComponent<Button>().SetEnableIfNot(value);
            GetComponent<Image>().SetEnableIfNot(value);
        }
    }
}
