namespace Harbinet.Engine;

/// <summary>Movements of colours, transparency and fillings. Each has its component as target.</summary>
public static class GraphicTweens
{
    /// <summary>Moves the alpha alone.</summary>
    public static Tween TweenFade(this Graphic graphic, float end, double seconds) =>
        Tweens.To(() => graphic.Color.A, value => graphic.Color = graphic.Color.WithAlpha(value), end, seconds).SetTarget(graphic);

    public static Tween TweenColor(this Graphic graphic, Color end, double seconds) =>
        Tweens.To(() => graphic.Color, value => graphic.Color = value, end, seconds).SetTarget(graphic);

    public static Tween TweenFade(this CanvasGroup group, float end, double seconds) =>
        Tweens.To(() => group.Alpha, value => group.Alpha = value, end, seconds).SetTarget(group);

    public static Tween TweenValue(this Slider slider, float end, double seconds) =>
        Tweens.To(() => slider.Value, value => slider.Value = value, end, seconds).SetTarget(slider);

    public static Tween TweenHorizontalNormalizedPosition(this ScrollRect scroll, float end, double seconds) =>
        Tweens.To(() => scroll.HorizontalNormalizedPosition, value => scroll.HorizontalNormalizedPosition = value, end, seconds)
            .SetTarget(scroll);

    /// <summary>It ends as soon as the player scrolls.</summary>
    public static Tween TweenVerticalNormalizedPosition(this ScrollRect scroll, float end, double seconds) =>
        scroll.Ride = Tweens.To(() => scroll.VerticalNormalizedPosition, value => scroll.VerticalNormalizedPosition = value, end, seconds)
            .SetTarget(scroll);
}
