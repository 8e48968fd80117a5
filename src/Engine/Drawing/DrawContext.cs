using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// What a graphic or renderer draws with. Lengths are the object's local units, y up; the canvas's matrix is set
/// accordingly before each object draws.
/// </summary>
public sealed partial class DrawContext
{
    static readonly SKSamplingOptions Exact = new(SKFilterMode.Nearest);
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    static readonly SKSamplingOptions Shrinking = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly SKPaint paint = new() { IsAntialias = true };
    SKCanvas canvas = null!;
    bool still;
    float scaleX;
    float scaleY;
    bool isUpright;

    // What the shared paint holds now, so that only changes cross over to Skia.
    SKColor paintColor = SKColors.Black;
    SKColorFilter? paintFilter;
    SKBlendMode paintBlend = SKBlendMode.SrcOver;

    /// <summary>The canvas, in local units.</summary>
    SKCanvas Placed
    {
        get
        {
            canvas.SetMatrix(ToSkia(LocalToPixels));
            return canvas;
        }
    }

    /// <summary>The canvas groups' alphas multiplied; the members here apply it themselves.</summary>
    public float Alpha { get; private set; } = 1;

    /// <summary>From local units to real pixels (y down).</summary>
    public Matrix3x2 LocalToPixels { get; private set; } = Matrix3x2.Identity;

    internal Material? Material { get; set; }

    /// <summary>The renderer's own values for its material.</summary>
    internal MaterialPropertyBlock? Block { get; set; }

    internal void Begin(SKCanvas target, TileMarks? marks) => (canvas, this.marks) = (target, marks);

    /// <param name="still">The object stands where it stood in the frame before, so it may lie exactly on pixels.</param>
    internal void Place(in Matrix3x2 localToPixels, float alpha, bool still)
    {
        LocalToPixels = localToPixels;
        Alpha = alpha;
        this.still = still;
        scaleX = MathF.Sqrt(localToPixels.M11 * localToPixels.M11 + localToPixels.M12 * localToPixels.M12);
        scaleY = MathF.Sqrt(localToPixels.M21 * localToPixels.M21 + localToPixels.M22 * localToPixels.M22);
        isUpright = localToPixels is { M11: > 0, M22: < 0 } && MathF.Abs(localToPixels.M12) + MathF.Abs(localToPixels.M21) < scaleX * 1e-5f;
    }

    /// <summary>Stretches the whole sprite over a rectangle.</summary>
    public void DrawSprite(Sprite sprite, Rect into, Color color, bool flipX = false, bool flipY = false)
    {
        if (sprite.ImageFor(into.Width * scaleX, into.Height * scaleY, still) is { } image)
            DrawImage(image, into, color, flipX, flipY, sprite.Texture.WrittenOn(image));
    }

    /// <summary>
    /// A sprite in its own size times <paramref name="scale"/>, its pivot at <paramref name="position"/>, turned by degrees.
    /// </summary>
    public void DrawSprite(Sprite sprite, Vector2 position, Vector2 scale, float degrees, Color color)
    {
        var outer = LocalToPixels;
        var turned = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(float.DegreesToRadians(degrees))
            * Matrix3x2.CreateTranslation(position);
        Place(turned * outer, Alpha, still: false);
        DrawSprite(sprite, sprite.Bounds, color);
        Place(outer, Alpha, still);
    }

    /// <summary>Stretches the whole texture over a rectangle.</summary>
    internal void DrawTexture(Texture texture, Rect into, Color color)
    {
        if (texture.ImageFor(into.Width * scaleX, into.Height * scaleY, still) is { } image)
            DrawImage(image, into, color);
    }

    public void FillRect(Rect rect, Color color)
    {
        SetPaint(color, tinted: false);
        Mark(rect, 0);
        if (isUpright && still)
        {
            canvas.ResetMatrix();
            canvas.DrawRect(OnPixels(rect), paint);
        }
        else
        {
            Placed.DrawRect(ToSkia(rect), paint);
        }
    }

    /// <summary>For many small things that turn: a plain outline is painted several times as fast as a tinted picture of it.</summary>
    /// <param name="outline">It must not change once it was drawn.</param>
    /// <param name="place">From the outline's units to local ones.</param>
    public void FillOutline(SKPath outline, in Matrix3x2 place, Color color)
    {
        var outer = LocalToPixels;
        LocalToPixels = place * outer;
        SetPaint(color, tinted: false);
        var bounds = outline.Bounds;
        Mark(new Rect(bounds.Left, bounds.Top, bounds.Width, bounds.Height), outline.Handle);
        Placed.DrawPath(outline, paint);
        LocalToPixels = outer;
    }

    /// <summary>Fills a rectangle but for a hole with round corners.</summary>
    public void FillAround(Rect rect, Rect hole, float radius, Color color)
    {
        SetPaint(color, tinted: false);
        Mark(rect, (hole, radius));
        using SKRoundRect outer = new(ToSkia(rect)), inner = new(SKRect.Intersect(ToSkia(rect), ToSkia(hole)), radius);
        Placed.DrawRoundRectDifference(outer, inner, paint);
    }

    internal void DrawImage(SKImage image, Rect into, Color color, bool flipX = false, bool flipY = false, WrittenParts? written = null)
    {
        if (Material is { Effect: not null } material)
        {
            using var picture = UnitShader(image, SKShaderTileMode.Clamp, Vector2.One);
            DrawEffect(material, image, picture, Mirrored(into, flipX, flipY), color);
            return;
        }

        SetPaint(color, tinted: true);
        if (written is null || flipX || flipY)
            Mark(into, (image.UniqueId, flipX, flipY));
        else
            Mark(into, written);
        if (isUpright && still && !flipX && !flipY)
        {
            var pixels = OnPixels(into);
            canvas.ResetMatrix();
            var isExact = pixels.Width == image.Width && pixels.Height == image.Height;
            canvas.DrawImage(image, pixels, isExact ? Exact : SamplingFor(image, pixels.Width, pixels.Height), paint);
            return;
        }

        canvas.SetMatrix(ToSkia(PictureSpace(into, 1, 1, flipX, flipY)));
        canvas.DrawImage(
            image, new SKRect(0, 0, into.Width, into.Height), SamplingFor(image, into.Width * scaleX, into.Height * scaleY), paint);
    }

    /// <summary>
    /// Keeps the sprite's borders and stretches the rest. A sprite without upper and lower border keeps the shape of its
    /// ends: they grow with the height.
    /// </summary>
    /// <param name="unit">Local units for each of the sprite's pixels.</param>
    internal void DrawSliced(
        Sprite sprite, Rect into, float unit, Color color, bool fillCenter = true, bool flipX = false, bool flipY = false)
    {
        // Snapping to pixels would leave a sliver of an empty bar.
        if (into.Width == 0 || into.Height == 0)
            return;
        var border = sprite.Border;
        var size = sprite.Rect.Size;
        if (border is { Y: 0, W: 0 })
            unit = into.Height / size.Y;
        else if (border is { X: 0, Z: 0 })
            unit = into.Width / size.X;
        if (sprite.ImageFor(size.X * unit * scaleX, size.Y * unit * scaleY, still) is not { } image)
            return;

        var (perX, perY) = (image.Width / size.X, image.Height / size.Y);
        var left = Math.Clamp((int)MathF.Round(border.X * perX), 0, image.Width - 1);
        var top = Math.Clamp((int)MathF.Round(border.W * perY), 0, image.Height - 1);
        var center = new SKRectI(
            left, top,
            Math.Clamp(image.Width - (int)MathF.Round(border.Z * perX), left + 1, image.Width),
            Math.Clamp(image.Height - (int)MathF.Round(border.Y * perY), top + 1, image.Height));

        if (Material is { Effect: not null })
        {
            // A shader needs to see the picture whole.
            DrawImage(sprite.PutTogether(image, center, into.Size * new Vector2(perX, perY) / unit), into, color, flipX, flipY);
            return;
        }

        SetPaint(color, tinted: true);
        Mark(into, (image.UniqueId, center, unit, fillCenter, flipX, flipY));
        SKRect pixels;
        var isExact = MathF.Abs(image.Width - size.X * unit * scaleX) < 1 && MathF.Abs(image.Height - size.Y * unit * scaleY) < 1;
        if (isUpright && still && isExact && !flipX && !flipY)
        {
            pixels = OnPixels(into);
            canvas.ResetMatrix();
        }
        else
        {
            // One unit of this space is one pixel of the picture, so the borders come out in their right size.
            pixels = new SKRect(0, 0, into.Width / unit * perX, into.Height / unit * perY);
            canvas.SetMatrix(ToSkia(PictureSpace(into, unit / perX, unit / perY, flipX, flipY)));
        }

        if (!fillCenter)
        {
            canvas.Save();
            canvas.ClipRect(new SKRect(
                pixels.Left + center.Left, pixels.Top + center.Top,
                pixels.Right - (image.Width - center.Right), pixels.Bottom - (image.Height - center.Bottom)), SKClipOperation.Difference);
        }

        canvas.DrawImageNinePatch(image, center, pixels, SKFilterMode.Linear, paint);
        if (!fillCenter)
            canvas.Restore();
    }

    /// <summary>Repeats the sprite from the lower left corner.</summary>
    /// <param name="tile">The size of one tile in local units.</param>
    internal void DrawTiled(Sprite sprite, Rect into, Vector2 tile, Color color, bool flipX = false, bool flipY = false)
    {
        if (tile.X <= 0 || tile.Y <= 0 || sprite.ImageFor(tile.X * scaleX, tile.Y * scaleY, still) is not { } image)
            return;
        SetPaint(color, tinted: true);
        Mark(into, (image.UniqueId, tile, flipX, flipY));
        var (unitX, unitY) = (tile.X / image.Width, tile.Y / image.Height);
        var space = PictureSpace(into, unitX, unitY, flipX, flipY);
        var (width, height) = (into.Width / unitX, into.Height / unitY);
        // The pattern's corner lies below, while rows are counted from above.
        var shift = height % image.Height;
        canvas.SetMatrix(ToSkia(Matrix3x2.CreateTranslation(0, shift) * space));
        paint.Shader = sprite.TileShader(image);
        canvas.DrawRect(0, -shift, width, height, paint);
        paint.Shader = null;
    }

    /// <summary>Letters whose points count down from the origin, moved by <paramref name="by"/>.</summary>
    internal void DrawText(SKTextBlob letters, Vector2 by, Color color, SKShader? gradient)
    {
        SetPaint(color, tinted: false);
        var ink = letters.Bounds;
        Mark(new Rect(by.X + ink.Left, by.Y - ink.Bottom, ink.Width, ink.Height), (letters.UniqueId, gradient));
        if (gradient is not null)
            paint.Shader = gradient;
        canvas.SetMatrix(ToSkia(new Matrix3x2(1, 0, 0, -1, by.X, by.Y) * LocalToPixels));
        canvas.DrawText(letters, 0, 0, paint);
        if (gradient is not null)
            paint.Shader = null;
    }

    /// <summary>
    /// A space with y down, its origin in the rectangle's upper left corner, and that many local units to one of its own.
    /// </summary>
    Matrix3x2 PictureSpace(Rect rect, float unitX, float unitY, bool flipX, bool flipY)
    {
        var corner = new Vector2(flipX ? rect.XMax : rect.XMin, flipY ? rect.YMin : rect.YMax);
        return new Matrix3x2(flipX ? -unitX : unitX, 0, 0, flipY ? unitY : -unitY, corner.X, corner.Y) * LocalToPixels;
    }

    /// <summary>The rectangle with its edges on whole pixels, so that neighbours meet without a gap.</summary>
    SKRect OnPixels(Rect rect)
    {
        var left = MathF.Round(rect.XMin * LocalToPixels.M11 + LocalToPixels.M31);
        var right = MathF.Round(rect.XMax * LocalToPixels.M11 + LocalToPixels.M31);
        var top = MathF.Round(rect.YMax * LocalToPixels.M22 + LocalToPixels.M32);
        var bottom = MathF.Round(rect.YMin * LocalToPixels.M22 + LocalToPixels.M32);
        return new SKRect(left, top, Math.Max(right, left + 1), Math.Max(bottom, top + 1));
    }

    /// <summary>The same rectangle, run through from the other side.</summary>
    static Rect Mirrored(Rect rect, bool flipX, bool flipY) => new(
        flipX ? rect.XMax : rect.X, flipY ? rect.YMax : rect.Y, flipX ? -rect.Width : rect.Width, flipY ? -rect.Height : rect.Height);

    static SKSamplingOptions SamplingFor(SKImage image, float width, float height) =>
        image.Width > width * 1.5f || image.Height > height * 1.5f ? Shrinking : Smooth;

    /// <param name="tinted">The colour multiplies a picture instead of being painted.</param>
    void SetPaint(Color color, bool tinted)
    {
        var filter = tinted ? Tint.For(color, Material?.Filter) : Material?.Filter;
        if (!ReferenceEquals(filter, paintFilter))
            paint.ColorFilter = paintFilter = filter;
        var skia = color.WithAlpha(color.A * Alpha).ToSkia();
        if (tinted)
            skia = SKColors.White.WithAlpha(skia.Alpha);
        if (skia != paintColor)
            paint.Color = paintColor = skia;
        var blend = Material?.Blend ?? SKBlendMode.SrcOver;
        if (blend != paintBlend)
            paint.BlendMode = paintBlend = blend;
    }

    internal static SKRect ToSkia(Rect rect) => new(rect.XMin, rect.YMin, rect.XMax, rect.YMax);

    internal static SKMatrix ToSkia(in Matrix3x2 matrix) => new()
    {
        ScaleX = matrix.M11, SkewX = matrix.M21, TransX = matrix.M31,
        SkewY = matrix.M12, ScaleY = matrix.M22, TransY = matrix.M32,
        Persp2 = 1,
    };
}
