using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// Draws the world. The order: cameras by depth; within one the sorting layer, the sorting order, the distance and the
/// place in the hierarchy. A canvas is one item of that list; overlay canvases come last.
/// </summary>
public static class FrameRenderer
{
    static readonly DrawOrder Order = new();
    static readonly DrawContext Context = new();
    static readonly CanvasPainter Canvases = new(Context);
    static readonly SpriteMasks Masks = new(Context);
    static readonly List<DrawnItem> Hits = [];
    static readonly List<Camera> Drawn = [];
    static SKCanvas? drawingOn;
    static int collectedOrder = -1;
    static int firstHiddenLayer = int.MaxValue;
    static bool areHitsStale = true;

    static FrameRenderer()
    {
        // Unless it is told to look, Skia paints with the instructions of the oldest processors, at half the speed.
        SKGraphics.Init();
        NativeHeap.KeepLittleInStore();
    }

    /// <summary>Grows with each drawing, so that an object knows whether it has moved since the last one.</summary>
    internal static int Frame { get; private set; }

    /// <summary>Set while drawing by what is still on its way: one more frame brings it exactly onto its pixels.</summary>
    internal static bool IsMoving { get; set; }

    /// <summary>
    /// The world is being drawn into a picture of another size. Nothing has moved because of that, and the next frame finds
    /// everything where the last one left it.
    /// </summary>
    internal static bool IsCapturing { get; private set; }

    /// <summary>Draws everything onto a canvas of that many real pixels.</summary>
    public static void Draw(SKCanvas canvas, int width, int height) => Draw(canvas, () => Pass(canvas, width, height, null), null);

    /// <param name="pass">Called again for as long as it lacks pictures.</param>
    /// <param name="finish">Brings the last pass onto the canvas, unless it was drawn there.</param>
    internal static void Draw(SKCanvas canvas, Action pass, Action? finish)
    {
        Frame++;
        IsMoving = false;
        World.DrawingDone();
        Refresh();
        drawingOn = canvas;
        try
        {
            do
                pass();
            while (PictureWork.Catch());
            finish?.Invoke();

            // By index: a listener may switch cameras off.
            for (var i = 0; i < Drawn.Count; i++)
                Drawn[i].RaiseRendered();
        }
        finally
        {
            drawingOn = null;
            canvas.ResetMatrix();
        }

        DrawnTexture.TidyUp();
        if (IsMoving)
            World.NeedsDrawing();
    }

    /// <summary>
    /// The screen as a texture of that size: in <see cref="Camera.Rendered"/> the frame that was just drawn, else the
    /// world as it is now.
    /// </summary>
    /// <param name="belowLayer">Of the world as it is now, leaves out this sorting layer and those in front of it.</param>
    public static RenderTexture Capture(int width, int height, string? belowLayer = null)
    {
        var picture = new RenderTexture(width, height);
        if (drawingOn is null)
        {
            IsCapturing = true;
            firstHiddenLayer = belowLayer is null ? int.MaxValue : SortingLayer.IndexOf(belowLayer);
            try
            {
                Draw(picture.Canvas, width, height);
            }
            finally
            {
                IsCapturing = false;
                firstHiddenLayer = int.MaxValue;
                // The frame that was due still is.
                World.NeedsDrawing();
            }

            return picture;
        }

        var bounds = drawingOn.DeviceClipBounds;
        using var pixels = new SKBitmap(new SKImageInfo(bounds.Width, bounds.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        if (drawingOn.Surface is not { } surface
            || !surface.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, bounds.Left, bounds.Top))
            throw new InvalidOperationException("What is drawn on now can't be read back.");
        picture.Draw(canvas =>
            canvas.DrawBitmap(pixels, new SKRect(0, 0, width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)));
        return picture;
    }

    /// <summary>
    /// What is below an object of a canvas, as one picture that fills the object's rectangle in as many pixels as are shown of it. Turned,
    /// one picture costs what one of its parts would.
    /// </summary>
    public static RenderTexture Capture(RectTransform subject)
    {
        Refresh();
        var (rect, toWorld) = (subject.Rect, subject.LocalToWorld);
        var pixels = subject.GetComponentInParent<Canvas>()?.RootCanvas.Camera.OrNull() is { } camera
            ? camera.PixelHeight / (2 * camera.OrthographicSize)
            : 1;
        var scale = MathF.Sqrt(toWorld.M11 * toWorld.M11 + toWorld.M12 * toWorld.M12) * pixels;
        var picture = new RenderTexture(
            Math.Max(1, (int)MathF.Ceiling(rect.Width * scale)), Math.Max(1, (int)MathF.Ceiling(rect.Height * scale)));
        Matrix3x2.Invert(toWorld, out var view);
        view *= new Matrix3x2(scale, 0, 0, -scale, -rect.XMin * scale, rect.YMax * scale);
        IsCapturing = true;
        try
        {
            do
            {
                picture.Canvas.ResetMatrix();
                picture.Canvas.Clear();
                Context.Begin(picture.Canvas, null);
                foreach (var item in Order.Items)
                    if (item.Steps?.FindAll(step => step.Component.Transform.IsChildOf(subject)) is { Count: > 0 } steps)
                        Canvases.Draw(picture.Canvas, steps, view);
            }
            while (PictureWork.Catch());
        }
        finally
        {
            IsCapturing = false;
            World.NeedsDrawing();
        }

        picture.Refreshed();
        return picture;
    }

    /// <summary>Everything seen or touchable, the front-most first. Valid until the hierarchy changes.</summary>
    public static IReadOnlyList<DrawnItem> FrontToBack()
    {
        Refresh();
        if (!areHitsStale)
            return Hits;
        areHitsStale = false;
        Hits.Clear();
        AddHits(null);
        for (var i = Camera.All.Count - 1; i >= 0; i--)
            if (!Camera.All[i].TargetTexture.IsPresent())
                AddHits(Camera.All[i]);
        return Hits;
    }

    static void Refresh()
    {
        if (collectedOrder != World.OrderVersion)
        {
            collectedOrder = World.OrderVersion;
            Order.Collect();
            Masks.Take(Order.Masks);
            areHitsStale = true;
        }

        Order.Refresh();
    }

    internal static void Pass(SKCanvas canvas, int width, int height, TileMarks? marks)
    {
        canvas.Clear(SKColors.Black);
        Context.Begin(canvas, marks);
        Drawn.Clear();
        var cameras = Camera.All;
        for (var i = 0; i < cameras.Count; i++)
        {
            var camera = cameras[i];
            if (camera.TargetTexture.OrNull() is not { } target)
            {
                DrawCamera(canvas, camera, width, height);
                continue;
            }

            Context.Begin(target.Canvas, null);
            DrawCamera(target.Canvas, camera, target.Width, target.Height);
            target.Refreshed();
            Context.Begin(canvas, marks);
        }

        DrawItems(canvas, null, new Matrix3x2(width / (float)Screen.Width, 0, 0, -height / (float)Screen.Height, 0, height));
    }

    static void DrawCamera(SKCanvas canvas, Camera camera, int width, int height)
    {
        var part = camera.Rect;
        var area = new SKRect(part.XMin * width, (1 - part.YMax) * height, part.XMax * width, (1 - part.YMin) * height);
        var save = canvas.Save();
        canvas.ResetMatrix();
        if (part != new Rect(0, 0, 1, 1))
            canvas.ClipRect(area);
        if (camera.BackgroundColor is { } background)
            canvas.DrawColor(background.ToSkia(), SKBlendMode.Src);
        Context.MarkClip(area, camera.BackgroundColor.GetHashCode());

        var scale = area.Height / (2 * camera.OrthographicSize);
        var at = camera.Transform.Position;
        DrawItems(canvas, camera, new Matrix3x2(scale, 0, 0, -scale, area.MidX - at.X * scale, area.MidY + at.Y * scale));
        canvas.RestoreToCount(save);
        Drawn.Add(camera);
    }

    static void DrawItems(SKCanvas canvas, Camera? camera, in Matrix3x2 view)
    {
        var items = Order.Items;
        for (var i = 0; i < items.Count; i++)
        {
            var item = items[i];
            if (item.IsBroken || item.Layer >= firstHiddenLayer || !item.IsShownBy(camera))
                continue;
            var save = canvas.SaveCount;
            try
            {
                if (item.Steps is { } steps)
                {
                    Masks.Close(canvas);
                    Canvases.Draw(canvas, steps, view);
                }
                else if (item.Component is Renderer renderer)
                {
                    DrawRenderer(canvas, item, renderer, view);
                }
            }
            catch (Exception error)
            {
                item.IsBroken = true;
                canvas.RestoreToCount(save);
                Log.Exception(error, $"Drawing {item.Component.GetType().Name} on '{item.Component.Name}'");
            }
        }

        Masks.Close(canvas);
    }

    static void DrawRenderer(SKCanvas canvas, DrawItem item, Renderer renderer, in Matrix3x2 view)
    {
        var bounds = renderer.LocalBounds;
        if (bounds.Width == 0 || bounds.Height == 0)
            return;
        var matrix = renderer.Transform.LocalToWorld * view;
        var pixels = CanvasPainter.Bounds(bounds, matrix);
        if (renderer is SpriteRenderer { MaskInteraction: not SpriteMaskInteraction.None } sprite)
        {
            if (!Masks.Open(canvas, sprite.MaskInteraction, item.Layer, item.Order, view))
                return;
            Context.MarkClip(pixels, Masks.Look);
        }
        else
        {
            Masks.Close(canvas);
        }

        if (!pixels.IntersectsWith(canvas.DeviceClipBounds))
            return;
        Context.Place(matrix, 1, renderer.Place.IsStill(matrix));
        (Context.Material, Context.Block) = (renderer.SharedMaterial.OrNull(), renderer.Block);
        renderer.Draw(Context);
        (Context.Material, Context.Block) = (null, null);
    }

    static void AddHits(Camera? camera)
    {
        for (var i = Order.Items.Count - 1; i >= 0; i--)
        {
            var item = Order.Items[i];
            if (!item.IsShownBy(camera))
                continue;
            if (item.Steps is not { } steps)
            {
                Hits.Add(new DrawnItem(item.Component, camera));
                continue;
            }

            for (var step = steps.Count - 1; step >= 0; step--)
                if (steps[step].Kind == DrawStep.Graphic)
                    Hits.Add(
                        new DrawnItem(steps[step].Component, camera, steps[step], steps[step].Component.GetComponentInParent<Canvas>()));
        }
    }
}
