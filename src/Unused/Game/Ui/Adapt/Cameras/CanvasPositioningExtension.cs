namespace Zivazo;

/// <summary>Places in canvas units from the canvas's middle, for elements that are anchored there.</summary>
public static class CanvasPositioningExtension
{
    /// <param name="camera">The main one when it is left out.</param>
    public static Vector3 WorldToCanvasPosition(this Canvas canvas, Vector3 world, Camera? camera = null)
    {
        var seenBy = camera.OrNull() ?? Camera.Main ?? throw new InvalidOperationException("There is no camera that sees the world.");
        return canvas.ViewportToCanvasPosition(seenBy.WorldToViewportPoint(world));
    }

    /// <param name="viewport">(0, 0) is the lower left corner of the view, (1, 1) the upper right one.</param>
    public static Vector3 ViewportToCanvasPosition(this Canvas canvas, Vector3 viewport) =>
        new((viewport.X - 0.5f) * canvas.RectTransform.Width, (viewport.Y - 0.5f) * canvas.RectTransform.Height, 0);

    /// <param name="screen">In pixels from the lower left corner.</param>
    public static Vector3 ScreenToCanvasPosition(this Canvas canvas, Vector3 screen) =>
        canvas.ViewportToCanvasPosition(new Vector3(screen.X / Screen.Width, screen.Y / Screen.Height, 0));
}
