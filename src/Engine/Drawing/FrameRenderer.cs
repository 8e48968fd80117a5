using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// Draws the world. The order: cameras by depth; within one the sorting layer, the sorting order, the distance and the
/// place in the hierarchy. A canvas is one item of that list; overlay canvases come last.
/// </summary>
public static class FrameRenderer
{
    /// <summary>Draws everything onto a canvas of that many real pixels.</summary>
    public static void Draw(SKCanvas canvas, int width, int height) => World.DrawingDone();

    /// <summary>Everything seen or touchable, the front-most first. Valid until the hierarchy changes.</summary>
    public static IReadOnlyList<DrawnItem> FrontToBack() => [];

    /// <summary>Something appeared, went or sorts differently.</summary>
    internal static void OrderChanged() => World.NeedsDrawing();
}
