namespace Harbinet.Ui;

public static partial class Kit
{
    const float ScrollbarWidth = 16;

    /// <summary>The page mark, which can be stretched.</summary>
    static readonly Sprite RoundEnds = new(Sprites.Get("ui/dot").Texture, border: new Vector4(8, 7, 8, 7));

    /// <summary>
    /// A window onto a row or column that is longer than it. Its length follows the elements; a recycling or snapping list
    /// beside the scroll view takes over from there.
    /// </summary>
    public static Element ScrollView(Axis axis, float gap, params Element[] children) => parent =>
    {
        var built = SceneObject.Rect("Scroll", parent);
        built.RectTransform!.Stretch();
        // Drags count between the elements too.
        built.AddComponent<Image>(ground => ground.Color = Color.Clear);
        built.AddComponent<RectMask>();
        var isVertical = axis == Axis.Vertical;
        var content = Line(isVertical, gap, children)(built.Transform).RectTransform!;
        content.AnchorMin = isVertical ? new Vector2(0, 1) : Vector2.Zero;
        content.AnchorMax = isVertical ? Vector2.One : new Vector2(0, 1);
        content.Pivot = isVertical ? new Vector2(0.5f, 1) : new Vector2(0, 0.5f);
        content.SizeDelta = Vector2.Zero;
        content.AnchoredPosition = Vector2.Zero;
        content.SceneObject.AddComponent<ContentSizeFitter>(fitter =>
        {
            fitter.HorizontalFit = isVertical ? FitMode.Unconstrained : FitMode.PreferredSize;
            fitter.VerticalFit = isVertical ? FitMode.PreferredSize : FitMode.Unconstrained;
        });
        built.AddComponent<ScrollRect>(scroll =>
        {
            (scroll.Content, scroll.Viewport) = (content, built.RectTransform);
            (scroll.Horizontal, scroll.Vertical) = (!isVertical, isVertical);
        });
        return built;
    };

    /// <summary>Puts a bar to the right of a vertical list that shows how far it is scrolled, and scrolls it.</summary>
    /// <param name="isInMargin">The list keeps its width, and the bar stands beside it.</param>
    public static Element WithScrollbar(this Element scrollView, bool isInMargin = false) => parent =>
    {
        var built = Area()(parent);
        var scroll = scrollView.Fill(0, 0, isInMargin ? 0 : ScrollbarWidth + 12, 0)(built.Transform).GetComponent<ScrollRect>()!;
        var bar = SceneObject.Rect("Scrollbar", built.Transform);
        bar.RectTransform!.AnchorMin = new Vector2(1, 0);
        bar.RectTransform.AnchorMax = Vector2.One;
        bar.RectTransform.Pivot = new Vector2(1, 0.5f);
        bar.RectTransform.SizeDelta = new Vector2(ScrollbarWidth, -16);
        bar.RectTransform.AnchoredPosition = new(isInMargin ? ScrollbarWidth + 6 : 0, 0);
        Groove(Theme.Ink.WithAlpha(0.12f))(bar.Transform);
        var handle = Groove(Theme.Muted)(bar.Transform);
        var scrollbar = bar.AddComponent<Scrollbar>(it =>
            (it.Direction, it.HandleRect) = (TrackDirection.BottomToTop, handle.RectTransform));
        scroll.VerticalScrollbar = scrollbar;
        return built;
    };

    /// <summary>A narrow bar with round ends.</summary>
    static Element Groove(Color color) => parent =>
    {
        var built = SceneObject.Rect("Groove", parent);
        built.RectTransform!.Stretch();
        built.AddComponent<Image>(image => (image.Sprite, image.ImageType, image.Color) = (RoundEnds, ImageType.Sliced, color));
        return built;
    };

    static Element Line(bool isVertical, float gap, Element[] children) =>
        isVertical
            ? Line<VerticalLayoutGroup>("Content", gap, false, children)
            : Line<HorizontalLayoutGroup>("Content", gap, false, children);
}
