using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>A texture that is drawn into: by a camera, or by code.</summary>
public sealed class RenderTexture : Texture
{
    readonly SKSurface surface;

    public RenderTexture(int width, int height) : base(width, height)
    {
        surface = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul))
            ?? throw new InvalidOperationException($"There is no memory for a picture of {width} x {height}.");
        surface.Canvas.Clear();
    }

    SKImage? spread;

    /// <summary>
    /// For a small picture that stands behind what moves: where a processor paints, it is spread out over its
    /// place once, not in every frame.
    /// </summary>
    public bool IsKeptSpread { get; set; }

    internal SKCanvas Canvas => surface.Canvas;

    /// <summary>A small, soft copy of a picture. The caller destroys it.</summary>
    /// <param name="tint">Multiplied in here, it costs nothing when the copy is spread over a window.</param>
    public static RenderTexture Softened(Texture picture, int width, int height, float radius, Color tint)
    {
        var copy = new RenderTexture(width, height);
        picture.DrawOnto(copy.Canvas, width, height);
        copy.Canvas.DrawColor(tint.ToSkia(), SKBlendMode.Modulate);
        copy.Blur(radius);
        return copy;
    }

    /// <summary>Draws into the texture, on top of what it holds; the origin is the upper left corner.</summary>
    public void Draw(Action<SKCanvas> draw)
    {
        draw(Canvas);
        Refreshed();
        World.NeedsDrawing();
    }

    /// <summary>Softens what the texture holds; the radius is in its pixels.</summary>
    public void Blur(float radius)
    {
        using var filter = SKImageFilter.CreateBlur(radius / 2, radius / 2, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { ImageFilter = filter, BlendMode = SKBlendMode.Src };
        using var now = surface.Snapshot();
        Canvas.ResetMatrix();
        Canvas.DrawImage(now, 0, 0, SKSamplingOptions.Default, paint);
        Refreshed();
        World.NeedsDrawing();
    }

    /// <summary>A camera has drawn into the texture, within a frame that is being drawn anyway.</summary>
    internal void Refreshed()
    {
        ForgetPixels();
        spread?.Dispose();
        spread = null;
    }

    /// <summary>For reading only.</summary>
    internal SKPixmap Pixels() => surface.PeekPixels();

    internal override SKImage? ImageFor(float width, float height, bool still)
    {
        if (!IsKeptSpread || !still || !Screen.IsPaintedByProcessor)
            return Image;
        var size = new SKSizeI((int)MathF.Round(width), (int)MathF.Round(height));
        if (spread is not null && spread.Info.Size == size)
            return spread;
        spread?.Dispose();
        using var whole = SKSurface.Create(
            new SKImageInfo(Math.Max(1, size.Width), Math.Max(1, size.Height), SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        whole.Canvas.DrawImage(Image, SKRect.Create(size.Width, size.Height), new SKSamplingOptions(SKFilterMode.Linear));
        return spread = whole.Snapshot();
    }

    private protected override SKImage Source() => surface.Snapshot();

    internal override void DestroyNow()
    {
        base.DestroyNow();
        spread?.Dispose();
        surface.Dispose();
    }
}
