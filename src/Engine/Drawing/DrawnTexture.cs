using SkiaSharp;
using Svg;
using Svg.Model;
using Svg.Skia;

namespace Harbinet.Engine;

/// <summary>
/// A picture that is drawn, as from an SVG file. It keeps pixels for each size at which it is shown, so that it is sharp everywhere;
/// while it grows or shrinks, the nearest size there is has to do.
/// </summary>
sealed class DrawnTexture(Func<SKPicture> draw, int width, int height) : Texture(width, height)
{
    sealed record Pixels(int Width, int Height, SKImage Image)
    {
        public int LastUse { get; set; }
    }

    /// <summary>
    /// For how many drawings at least a size is kept after it was last shown. A picture of the screen is one of them, and may show less.
    /// </summary>
    const int KeepAtLeast = 4;

    /// <summary>A picture that is shown so many times narrower or lower than it is drawn must be unfolding.</summary>
    const int Fold = 4;

    /// <summary>What grows out of nothing begins with so many pixels along its longer side.</summary>
    const float Seedling = 64;

    /// <summary>
    /// Pictures also come from servers, and could name files of this computer, and addresses in its network, as parts of theirs.
    /// </summary>
    static readonly SvgParameters OwnPartsOnly =
        new(null, null, null, new() { ExternalResources = SvgExternalResourcePolicy.SameDocumentAndDataOnly });

    /// <summary>One picture of a stranger may take hundreds of megabytes while it is drawn, but not one on each processor.</summary>
    static readonly Lock Strangers = new();

    static readonly List<DrawnTexture> Shown = [];
    static long memory;

    readonly Lock gate = new();
    readonly List<Pixels> sizes = [];
    readonly Lazy<SKPicture> drawing = new(draw);
    bool isBroken;

    // Fonts and animations ask only this.
    static DrawnTexture() => SvgDocument.ResolveExternalElements = ExternalType.None;

    public DrawnTexture(string path, int width, int height) : this(() => Load(path), width, height) { }

    /// <summary>Comes from a server, or has such a picture in it.</summary>
    public bool IsStrangers { get; init; }

    /// <summary>Drawn small, a photograph would be made of the few pixels that it meets. Drawn large first, it is made of all.</summary>
    public bool HoldsPhotograph { private get; init; }

    /// <summary>Asked for again and again, a picture that can't come would keep the frame from ever being complete.</summary>
    bool CanBeDrawn => !isBroken && !IsDestroyed;

    /// <summary>Showing it now would hold up the frame.</summary>
    internal bool LacksPixels
    {
        get
        {
            lock (gate)
                return sizes.Count == 0 && CanBeDrawn;
        }
    }

    internal override SKImage? ImageFor(float width, float height, bool still)
    {
        // Beyond this nobody sees a difference, and a picture that flies past the camera must not eat the memory.
        var most = IsStrangers ? PictureTrial.Size : 4096f;
        var shrink = Math.Min(1, most / Math.Max(width, height));
        var (w, h) = (Math.Max(1, (int)MathF.Round(width * shrink)), Math.Max(1, (int)MathF.Round(height * shrink)));
        lock (gate)
        {
            Pixels? best = null;
            foreach (var size in sizes)
            {
                if (size.Width == w && size.Height == h)
                {
                    size.LastUse = FrameRenderer.Frame;
                    return size.Image;
                }

                if (best is null || IsBetter(size, best, w, h))
                    best = size;
            }

            if (best is null)
            {
                // What unfolds or grows would else be stretched out of its fold, or out of a few pixels, in the next frames.
                var scale = Math.Min(1, Math.Max(Math.Max((float)w / Width, (float)h / Height), Seedling / Math.Max(Width, Height)));
                var (wide, high) = ((int)Math.Min(most, Width * scale), (int)Math.Min(most, Height * scale));
                // A host's photographs take a second, in which the frames go on.
                Action<DrawnTexture, int, int> ask = IsStrangers ? PictureWork.AddWanted : PictureWork.AddNeeded;
                if (CanBeDrawn)
                    ask(this, w * Fold < wide ? wide : w, h * Fold < high ? high : h);
                return null;
            }

            best.LastUse = FrameRenderer.Frame;
            if ((still || best.Width < w * 0.7f || best.Height < h * 0.7f) && CanBeDrawn)
                PictureWork.AddWanted(this, w, h);
            return best.Image;
        }
    }

    /// <summary>Reads the file in the background. A broken one is reported when it is drawn.</summary>
    internal void ReadAhead() => Task.Run(() => drawing.Value);

    /// <summary>Draws the picture at a size; callable from any thread.</summary>
    internal void Prepare(int w, int h)
    {
        lock (gate)
            if (IsDestroyed || sizes.Exists(size => size.Width == w && size.Height == h))
                return;
        SKImage image;
        try
        {
            image = Rasterise(w, h);
        }
        catch (Exception error)
        {
            isBroken = true;
            Log.Exception(error, $"Drawing the picture '{Name}'");
            return;
        }

        lock (gate)
        {
            // Another thread may have been faster.
            if (sizes.Exists(size => size.Width == w && size.Height == h))
            {
                image.Dispose();
                return;
            }

            sizes.Add(new Pixels(w, h, image) { LastUse = FrameRenderer.Frame });
        }

        lock (Shown)
        {
            if (!Shown.Contains(this))
                Shown.Add(this);
            memory += w * h * 4L;
        }
    }

    /// <summary>Frees the pictures that were not shown for the longest time when there are too many. Runs between frames.</summary>
    internal static void TidyUp()
    {
        if (Volatile.Read(ref memory) < MemoryLimit)
            return;
        lock (Shown)
        {
            foreach (var (texture, size) in Shown.SelectMany(static texture => texture.Unused())
                .OrderBy(static unused => unused.Size.LastUse))
            {
                // Well below the limit, so that this is seldom needed.
                if (memory < MemoryLimit * 3 / 4)
                    break;
                lock (texture.gate)
                    texture.sizes.Remove(size);
                memory -= size.Width * size.Height * 4L;
                size.Image.Dispose();
            }
        }
    }

    /// <summary>What all pictures together may hold: as much as eight of the screen.</summary>
    static long MemoryLimit => Math.Max(48L << 20, 8L * Screen.Width * Screen.Height * 4);

    List<(DrawnTexture Texture, Pixels Size)> Unused()
    {
        lock (gate)
            return [.. sizes.Where(static size => FrameRenderer.Frame - size.LastUse >= KeepAtLeast).Select(size => (this, size))];
    }

    /// <summary>The smallest size that needs no enlarging; else the largest.</summary>
    static bool IsBetter(Pixels size, Pixels than, int w, int h)
    {
        var (enough, thanEnough) = (size.Width >= w && size.Height >= h, than.Width >= w && than.Height >= h);
        if (enough != thanEnough)
            return enough;
        return enough ? size.Width < than.Width : size.Width > than.Width;
    }

    private protected override SKImage Source() => !IsStrangers || Math.Max(Width, Height) <= PictureTrial.Size
        ? Rasterise(Width, Height)
        : throw new InvalidDataException($"'{Name}' is too large to be read: {Width} x {Height}.");

    internal override void DrawOnto(SKCanvas canvas, int width, int height)
    {
        using var turn = IsStrangers ? Strangers.EnterScope() : default;
        var picture = drawing.Value;
        var bounds = picture.CullRect;
        canvas.Save();
        canvas.Scale(width / bounds.Width, height / bounds.Height);
        canvas.Translate(-bounds.Left, -bounds.Top);
        canvas.DrawPicture(picture);
        canvas.Restore();
        // Skia would keep every blur that it has worked out, up to 128 MB of them, though no size is drawn twice.
        SKGraphics.PurgeResourceCache();
    }

    SKImage Rasterise(int w, int h)
    {
        var times = HoldsPhotograph ? 1 << Math.Max(0, (int)Math.Log2(PictureTrial.Size / Math.Max(w, h))) : 1;
        using var surface = NewSurface(w * times, h * times);
        DrawOnto(surface.Canvas, w * times, h * times);
        if (times == 1)
            return surface.Snapshot();
        using var large = surface.Snapshot();
        using var small = NewSurface(w, h);
        small.Canvas.DrawImage(large, new SKRect(0, 0, w, h), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
        return small.Snapshot();
    }

    SKSurface NewSurface(int w, int h)
    {
        var surface = SKSurface.Create(new SKImageInfo(w, h, SKImageInfo.PlatformColorType, SKAlphaType.Premul))
            ?? throw new InvalidOperationException($"There is no memory for '{Name}' at {w} x {h}.");
        surface.Canvas.Clear();
        return surface;
    }

    static SKPicture Load(string path)
    {
        using var svg = new SKSvg();
        using var file = File.OpenRead(path);
        using var loaded = svg.Load(file, OwnPartsOnly) ?? throw new InvalidDataException($"'{path}' is no SVG picture.");
        // The loader disposes of its own picture, so the drawing is recorded once more.
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(loaded.CullRect).DrawPicture(loaded);
        return recorder.EndRecording();
    }
}
