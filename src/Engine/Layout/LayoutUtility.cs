namespace Harbinet.Engine;

/// <summary>Reads what a rectangle's components ask of the layout.</summary>
public static class LayoutUtility
{
    enum Wish { Min, Preferred, Flexible }

    public static float GetMinSize(RectTransform rect, Axis axis) => Read(rect, axis, Wish.Min);

    public static float GetPreferredSize(RectTransform rect, Axis axis) =>
        MathF.Max(Read(rect, axis, Wish.Min), Read(rect, axis, Wish.Preferred));

    public static float GetFlexibleSize(RectTransform rect, Axis axis) => Read(rect, axis, Wish.Flexible);

    static float Read(RectTransform rect, Axis axis, Wish wish)
    {
        var best = 0f;
        var priority = int.MinValue;
        var components = rect.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutElement element || !components[i].IsActiveAndEnabled || element.LayoutPriority < priority)
                continue;
            var value = (axis, wish) switch
            {
                (Axis.Horizontal, Wish.Min) => element.MinWidth,
                (Axis.Horizontal, Wish.Preferred) => element.PreferredWidth,
                (Axis.Horizontal, _) => element.FlexibleWidth,
                (_, Wish.Min) => element.MinHeight,
                (_, Wish.Preferred) => element.PreferredHeight,
                _ => element.FlexibleHeight,
            };
            if (value < 0)
                continue;
            best = element.LayoutPriority > priority ? value : MathF.Max(best, value);
            priority = element.LayoutPriority;
        }

        return best;
    }
}
