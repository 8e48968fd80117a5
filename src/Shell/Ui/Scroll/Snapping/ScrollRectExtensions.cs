namespace Zivazo;

public static class ScrollRectExtensions
{
    /// <summary>Where the content has to lie for one of its children to stand in the middle of the view.</summary>
    public static Vector2 GetSnapToPositionToBringChildIntoView(this ScrollRect instance, RectTransform child)
    {
        LayoutRebuilder.ForceRebuildImmediate(instance.Content!);
        // A view that is the scroll's own object lies at its origin.
        var place = child.LocalPosition + (instance.Viewport == instance.RectTransform ? Vector3.Zero : instance.Viewport!.LocalPosition);
        return new(-place.X, -place.Y);
    }
}
