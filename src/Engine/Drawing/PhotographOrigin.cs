using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>A telephone that was held upright keeps its photograph lying, and notes how to turn it.</summary>
static class PhotographOrigin
{
    /// <returns>The same where nothing is to be turned, else one that takes its place.</returns>
    public static SKBitmap Upright(this SKBitmap lying, SKEncodedOrigin origin)
    {
        if (origin is SKEncodedOrigin.Default or SKEncodedOrigin.TopLeft)
            return lying;
        using var former = lying;
        var (width, height) = origin >= SKEncodedOrigin.LeftTop ? (lying.Height, lying.Width) : (lying.Width, lying.Height);
        var upright = new SKBitmap(lying.Info.WithSize(width, height).WithColorType(SKImageInfo.PlatformColorType));
        using var canvas = new SKCanvas(upright);
        canvas.SetMatrix(origin switch
        {
            SKEncodedOrigin.TopRight => new(-1, 0, width, 0, 1, 0, 0, 0, 1),
            SKEncodedOrigin.BottomRight => new(-1, 0, width, 0, -1, height, 0, 0, 1),
            SKEncodedOrigin.BottomLeft => new(1, 0, 0, 0, -1, height, 0, 0, 1),
            SKEncodedOrigin.LeftTop => new(0, 1, 0, 1, 0, 0, 0, 0, 1),
            SKEncodedOrigin.RightTop => new(0, -1, width, 1, 0, 0, 0, 0, 1),
            SKEncodedOrigin.RightBottom => new(0, -1, width, -1, 0, height, 0, 0, 1),
            _ => new(0, 1, 0, -1, 0, height, 0, 0, 1),
        });
        canvas.DrawBitmap(lying, 0, 0, SKSamplingOptions.Default);
        return upright;
    }
}
