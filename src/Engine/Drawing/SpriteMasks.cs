using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// Cuts sprites by the masks that reach them. Neighbours in the draw order that are cut alike share one layer.
/// </summary>
sealed class SpriteMasks(DrawContext context)
{
    readonly List<SpriteMask> masks = [];
    readonly List<SpriteMask> open = [];
    readonly List<SpriteMask> wanted = [];
    readonly SKPaint keep = new() { BlendMode = SKBlendMode.DstIn };
    readonly SKPaint remove = new() { BlendMode = SKBlendMode.DstOut };
    readonly SKPaint shape = new();
    SpriteMaskInteraction openAs;
    bool hasLayer;
    Matrix3x2 openView;

    /// <summary>Differs whenever the open masks cut differently.</summary>
    public int Look
    {
        get
        {
            var look = (int)openAs;
            foreach (var mask in open)
                look = HashCode.Combine(look, mask.Transform.LocalToWorld * openView, mask.Sprite, mask.Threshold);
            return look;
        }
    }

    public void Take(IReadOnlyList<SpriteMask> all)
    {
        masks.Clear();
        masks.AddRange(all);
    }

    /// <summary>Gets ready for a sprite of that layer and order; false when no part of it can show.</summary>
    public bool Open(SKCanvas canvas, SpriteMaskInteraction interaction, int layer, int order, in Matrix3x2 view)
    {
        wanted.Clear();
        foreach (var mask in masks)
            if (mask.Reaches(layer, order))
                wanted.Add(mask);
        if (openAs == interaction && openView == view && IsSame())
            return true;
        Close(canvas);
        if (wanted.Count == 0)
            return interaction == SpriteMaskInteraction.VisibleOutsideMask;

        (openAs, openView) = (interaction, view);
        open.AddRange(wanted);
        canvas.Save();
        if (interaction == SpriteMaskInteraction.VisibleInsideMask)
        {
            if (open is [{ Sprite.IsRectangle: true } single])
            {
                var bounds = single.Sprite!.Bounds;
                canvas.SetMatrix(DrawContext.ToSkia(single.Transform.LocalToWorld * view));
                canvas.ClipRect(DrawContext.ToSkia(bounds), antialias: true);
                return true;
            }

            var area = SKRect.Empty;
            foreach (var mask in open)
                area = area.IsEmpty ? BoundsOf(mask) : SKRect.Union(area, BoundsOf(mask));
            canvas.ResetMatrix();
            canvas.ClipRect(area);
        }

        canvas.SaveLayer();
        hasLayer = true;
        return true;
    }

    /// <summary>Cuts what was drawn since the masks were opened, and ends that.</summary>
    public void Close(SKCanvas canvas)
    {
        if (openAs == SpriteMaskInteraction.None)
            return;
        if (hasLayer)
        {
            canvas.SaveLayer(openAs == SpriteMaskInteraction.VisibleInsideMask ? keep : remove);
            foreach (var mask in open)
            {
                // Beyond the cutoff the shape is full; a narrow ramp keeps its edge smooth.
                shape.ColorFilter = mask.Threshold;
                canvas.SaveLayer(shape);
                context.Place(mask.Transform.LocalToWorld * openView, 1, still: true);
                context.DrawSprite(mask.Sprite!, mask.Sprite!.Bounds, Color.White);
                canvas.Restore();
            }

            canvas.Restore();
            canvas.Restore();
        }

        canvas.Restore();
        open.Clear();
        hasLayer = false;
        openAs = SpriteMaskInteraction.None;
    }

    SKRect BoundsOf(SpriteMask mask) => CanvasPainter.Bounds(mask.Sprite!.Bounds, mask.Transform.LocalToWorld * openView);

    bool IsSame()
    {
        if (open.Count != wanted.Count)
            return false;
        for (var i = 0; i < open.Count; i++)
            if (open[i] != wanted[i])
                return false;
        return true;
    }
}
