using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

public enum ImageType
{
    Simple,
    Sliced,
    Tiled,
    Filled,
}

public enum FillMethod
{
    Horizontal,
    Vertical,
    Radial90,
    Radial180,
    Radial360,
}

/// <summary>Shows a sprite, or a plain rectangle without one.</summary>
public sealed class Image : Graphic, ILayoutElement
{
    Sprite? sprite;
    ImageType imageType;
    FillMethod fillMethod = FillMethod.Radial360;
    float fillAmount = 1;
    int fillOrigin;
    bool fillClockwise = true;
    bool preserveAspect;
    bool fillCenter = true;
    float pixelsPerUnitMultiplier = 1;
    SKPath? fillPath;
    Rect fillPathRect;

    public Sprite? Sprite { get => sprite; set => SetSized(ref sprite, value); }

    public ImageType ImageType { get => imageType; set => SetSized(ref imageType, value); }

    public FillMethod FillMethod { get => fillMethod; set => Set(ref fillMethod, value); }

    /// <summary>The share that shows, from 0 to 1.</summary>
    public float FillAmount { get => fillAmount; set => Set(ref fillAmount, Math.Clamp(value, 0, 1)); }

    /// <summary>
    /// Where filling starts. Horizontal: left, right. Vertical: bottom, top. Radial90: the corners from the lower left
    /// clockwise. Radial180: bottom, left, top, right. Radial360: bottom, right, top, left.
    /// </summary>
    public int FillOrigin { get => fillOrigin; set => Set(ref fillOrigin, value); }

    public bool FillClockwise { get => fillClockwise; set => Set(ref fillClockwise, value); }

    public bool PreserveAspect { get => preserveAspect; set => Set(ref preserveAspect, value); }

    /// <summary>Whether a sliced picture shows its middle.</summary>
    public bool FillCenter { get => fillCenter; set => Set(ref fillCenter, value); }

    /// <summary>Above 1 makes borders and tiles smaller.</summary>
    public float PixelsPerUnitMultiplier { get => pixelsPerUnitMultiplier; set => SetSized(ref pixelsPerUnitMultiplier, value); }

    public float MinWidth => 0;
    public float PreferredWidth => PreferredSize.X;
    public float FlexibleWidth => -1;
    public float MinHeight => 0;
    public float PreferredHeight => PreferredSize.Y;
    public float FlexibleHeight => -1;
    public int LayoutPriority => 0;

    /// <summary>The sprite's size; a sliced one needs no more than its borders.</summary>
    Vector2 PreferredSize => !sprite.IsPresent() ? Vector2.Zero
        : Unit * (imageType == ImageType.Sliced
            ? new Vector2(sprite.Border.X + sprite.Border.Z, sprite.Border.Y + sprite.Border.W)
            : sprite.Rect.Size);

    /// <summary>Canvas units for each of the sprite's pixels.</summary>
    float Unit => (Canvas?.ReferencePixelsPerUnit ?? 100) / (sprite!.PixelsPerUnit * pixelsPerUnitMultiplier);

    protected internal override Rect? DrawnArea => RectTransform.Rect;

    /// <summary>Gives the rectangle the size of the sprite.</summary>
    public void SetNativeSize()
    {
        if (!sprite.IsPresent())
            return;
        RectTransform.AnchorMax = RectTransform.AnchorMin;
        RectTransform.SizeDelta = sprite.Rect.Size * Unit;
    }

    public override void SetDirty()
    {
        fillPath?.Dispose();
        fillPath = null;
        base.SetDirty();
    }

    public override void Draw(DrawContext context)
    {
        var rect = RectTransform.Rect;
        if (!sprite.IsPresent())
        {
            context.FillRect(
                imageType == ImageType.Filled && fillMethod <= FillMethod.Vertical
                    ? FillShape.Cut(rect, fillMethod, fillOrigin, fillAmount)
                    : rect,
                Color);
            return;
        }

        switch (imageType)
        {
            case ImageType.Sliced when sprite.Border != default:
                context.DrawSliced(sprite, rect, Unit, Color, fillCenter);
                break;
            case ImageType.Tiled:
                context.DrawTiled(sprite, rect, sprite.Rect.Size * Unit, Color);
                break;
            case ImageType.Filled when fillAmount < 1:
                DrawFilled(context, sprite, WithAspect(rect));
                break;
            default:
                context.DrawSprite(sprite, WithAspect(rect), Color);
                break;
        }
    }

    void DrawFilled(DrawContext context, Sprite picture, Rect rect)
    {
        if (fillAmount <= 0)
            return;
        var canvas = context.CanvasFor(rect, HashCode.Combine(fillAmount, fillMethod, fillOrigin, fillClockwise));
        canvas.Save();
        if (fillMethod <= FillMethod.Vertical)
        {
            var part = FillShape.Cut(rect, fillMethod, fillOrigin, fillAmount);
            canvas.ClipRect(DrawContext.ToSkia(part), antialias: true);
        }
        else
        {
            if (fillPath is null || fillPathRect != rect)
            {
                fillPath?.Dispose();
                (fillPath, fillPathRect) = (FillShape.Make(rect, fillMethod, fillOrigin, fillClockwise, fillAmount), rect);
            }

            canvas.ClipPath(fillPath, antialias: true);
        }

        context.DrawSprite(picture, rect, Color);
        canvas.Restore();
    }

    Rect WithAspect(Rect rect)
    {
        if (!preserveAspect || rect.Width <= 0 || rect.Height <= 0)
            return rect;
        var size = sprite!.Rect.Size;
        var fitted = size * Math.Min(rect.Width / size.X, rect.Height / size.Y);
        // What is left over goes to the sides as the pivot divides them.
        return new Rect(-RectTransform.Pivot.X * fitted.X, -RectTransform.Pivot.Y * fitted.Y, fitted.X, fitted.Y);
    }
}
