/*
 * Walks a flat list of steps and paints them, with masks given as open and close steps round the
 * graphics they hold. Opening saves the canvas and narrows its clip, and closing undoes this; a
 * mask with a shape also gathers its content in a layer, which the shape's alpha then cuts. The
 * clip in device pixels is kept beside the canvas, to skip graphics out of sight and to bound the
 * marks that the drawing context leaves.
 */
using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>Draws the graphics of one canvas in their order, inside their masks.</summary>
sealed class CanvasPainter(DrawContext context)
{
    readonly SKPaint cut = new() { BlendMode = SKBlendMode.DstIn };
    SKRect clip;
    Transform? lit;

    public void Draw(SKCanvas canvas, List<CanvasStep> steps, in Matrix3x2 view)
    {
        (clip, lit) = (canvas.DeviceClipBounds, EventSystem.Lit);
        for (var i = 0; i < steps.Count; i++)
        {
            var step = steps[i];
            switch (step.Kind)
            {
                case DrawStep.Graphic when !step.IsBroken:
                    DrawGraphic(canvas, step, view);
                    break;
                case DrawStep.OpenMask:
                    Open(canvas, step.Component, view);
                    context.Clip = clip = canvas.DeviceClipBounds;
                    // Nothing inside can show, but the closing step must still run to match the
                    // Save: opened at 3 and closed at 9, i becomes 8 and the loop raises it to 9.
                    if (clip.IsEmpty)
                        i = End(steps, i) - 1;
                    break;
                case DrawStep.CloseMask:
                    Close(canvas, step.Component, view);
                    context.Clip = clip = canvas.DeviceClipBounds;
                    break;
            }
        }

        context.Clip = null;
    }

    void DrawGraphic(SKCanvas canvas, CanvasStep step, in Matrix3x2 view)
    {
        var graphic = (Graphic)step.Component;
        var alpha = step.Group?.Alpha ?? 1;
        if (alpha * graphic.Color.A < 0.002f)
            return;
        var matrix = graphic.Transform.LocalToWorld * view;
        if (graphic.DrawnArea is { } area && !Bounds(area, matrix).IntersectsWith(clip))
            return;

        // A graphic that throws between its own Save and Restore would leave the stack too deep,
        // and the mask's closing Restore would undo the wrong level.
        var save = canvas.SaveCount;
        try
        {
            context.Place(matrix, alpha, graphic.Place.IsStill(matrix));
            context.Material = graphic.Material.OrNull()
                ?? (lit is not null && graphic is Image && graphic.Transform.IsChildOf(lit) ? Material.Lit : null);
            graphic.Draw(context);
        }
        catch (Exception error)
        {
            step.IsBroken = true;
            canvas.RestoreToCount(save);
            Log.Exception(error, $"Drawing {graphic.GetType().Name} on '{graphic.Name}'");
        }
        finally
        {
            context.Material = null;
        }
    }

    void Open(SKCanvas canvas, Component mask, in Matrix3x2 view)
    {
        var rect = mask.RectTransform.Rect;
        canvas.Save();
        var matrix = mask.Transform.LocalToWorld * view;
        canvas.SetMatrix(DrawContext.ToSkia(matrix));
        canvas.ClipRect(DrawContext.ToSkia(rect), antialias: true);
        // Marked against the outer clip, as Draw sets the narrowed one after this returns.
        context.MarkClip(Bounds(rect, matrix), HashCode.Combine(rect, matrix));
        if (ShapeOf(mask) is not null)
            canvas.SaveLayer();
    }

    void Close(SKCanvas canvas, Component mask, in Matrix3x2 view)
    {
        // ShapeOf must answer as it did in Open, since a shape means another layer to restore. The
        // first Restore multiplies the content by the shape's alpha, the second lays the result on
        // the canvas, and the last drops the clip.
        if (ShapeOf(mask) is { } shape)
        {
            // Under the matrix of a last graphic that is scaled to nothing there would be no layer, and no cut.
            canvas.ResetMatrix();
            canvas.SaveLayer(cut);
            context.Place(mask.Transform.LocalToWorld * view, 1, still: true);
            shape.Draw(context);
            canvas.Restore();
            canvas.Restore();
        }

        canvas.Restore();
    }

    /// <summary>The graphic whose alpha cuts, unless the mask is a plain rectangle.</summary>
    static Graphic? ShapeOf(Component mask) =>
        mask is Mask && mask.GetComponent<Graphic>() is { } graphic && graphic is not Image { Sprite: null } ? graphic : null;

    /// <summary>The step that closes the mask opened at that index.</summary>
    static int End(List<CanvasStep> steps, int opened)
    {
        // Nested masks are passed over, as their component differs. The search has no bound, so
        // the list must hold a matching close.
        for (var i = opened + 1; ; i++)
            if (steps[i].Kind == DrawStep.CloseMask && steps[i].Component == steps[opened].Component)
                return i;
    }

    /// <summary>The upright rectangle of pixels round a rectangle in local units.</summary>
    internal static SKRect Bounds(in Rect rect, in Matrix3x2 matrix)
    {
        var center = Vector2.Transform(rect.Center, matrix);
        // Absolute values keep the size positive under flips and turns: 10 by 4 turned by 90
        // degrees gives halves of 2 and 5.
        var half = new Vector2(
            MathF.Abs(rect.Width * matrix.M11) + MathF.Abs(rect.Height * matrix.M21),
            MathF.Abs(rect.Width * matrix.M12) + MathF.Abs(rect.Height * matrix.M22)) / 2;
        return new SKRect(center.X - half.X - 1, center.Y - half.Y - 1, center.X + half.X + 1, center.Y + half.Y + 1);
    }
}
