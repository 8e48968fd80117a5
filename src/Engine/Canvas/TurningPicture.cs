using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// Stands in for many graphics while they turn together about their middle, as a wheel's do: they are drawn into one picture beforehand.
/// It lies still itself, and turns the picture as <see cref="Turned"/> is turned.
/// </summary>
public sealed class TurningPicture : Graphic
{
    RenderTexture? picture;
    TurnedPixels? pixels;
    float shownAngle = float.NaN;
    float? width;

    /// <summary>Holds the graphics, and is turned.</summary>
    public CanvasGroup Content { get; set; } = null!;

    public Transform Turned { get; set; } = null!;

    /// <summary>Whether it shows the graphics as one picture, which is taken when it is switched on.</summary>
    public bool IsOn
    {
        get => picture is not null;
        set
        {
            Forget();
            Content.Alpha = 1;
            picture = value ? FrameRenderer.Capture(Content.RectTransform) : null;
            pixels = value && Screen.IsPaintedByProcessor ? new(picture!) : null;
            Content.Alpha = value ? 0 : 1;
            SetDirty();
        }
    }

    protected internal override Rect? DrawnArea => picture is null ? default(Rect) : RectTransform.Rect;

    public override void Draw(DrawContext context)
    {
        if (picture is null)
            return;
        var angle = float.DegreesToRadians(Turned.LocalRotation);
        if (pixels is not null)
        {
            var image = pixels.At(angle);
            // As large as it is, so that it lies on the screen's pixels. A window that changes its size meanwhile takes it along.
            var (size, center) = (width ??= image.Width / context.LocalToPixels.M11, RectTransform.Rect.Center);
            context.DrawImage(image, new Rect(center.X - size / 2, center.Y - size / 2, size, size), Color);
            return;
        }

        var upright = context.LocalToPixels;
        context.Place(Matrix3x2.CreateRotation(angle, RectTransform.Rect.Center) * upright, context.Alpha, still: false);
        context.DrawTexture(picture, RectTransform.Rect, Color);
        context.Place(upright, context.Alpha, still: true);
    }

    protected internal override void OnLateUpdate()
    {
        if (picture is null || shownAngle == Turned.LocalRotation)
            return;
        shownAngle = Turned.LocalRotation;
        SetDirty();
    }

    protected override void OnDestroy() => Forget();

    void Forget()
    {
        Destroy(picture);
        pixels?.Dispose();
        (pixels, width) = (null, null);
    }

    /// <summary>
    /// Turns a disc of pixels by hand. Painted by a processor, a turned picture costs several times as much, since it may have any shape
    /// and colours; the result of this lies on its pixels.
    /// </summary>
    sealed class TurnedPixels : IDisposable
    {
        readonly int size;
        readonly uint[] source;

        /// <summary>Two, drawn into by turns: the picture that was drawn last must not change.</summary>
        readonly uint[][] frames;
        SKImage? image;
        int turn;

        public TurnedPixels(RenderTexture picture)
        {
            size = Math.Min(picture.Width, picture.Height);
            source = new uint[size * size];
            using var pixels = picture.Pixels();
            for (var row = 0; row < size; row++)
                pixels.GetPixelSpan<uint>().Slice(row * pixels.RowBytes / 4, size).CopyTo(source.AsSpan(row * size));
            frames = [GC.AllocateArray<uint>(size * size, pinned: true), GC.AllocateArray<uint>(size * size, pinned: true)];
        }

        /// <param name="angle">Against the clock.</param>
        public SKImage At(float angle)
        {
            turn = 1 - turn;
            Turn(frames[turn], angle);
            image?.Dispose();
            return image = SKImage.FromPixels(new SKImageInfo(size, size, SKImageInfo.PlatformColorType, SKAlphaType.Premul),
                Marshal.UnsafeAddrOfPinnedArrayElement(frames[turn], 0), size * 4);
        }

        public void Dispose() => image?.Dispose();

        void Turn(uint[] into, float angle)
        {
            var (sin, cos) = MathF.SinCos(angle);
            var (stepX, stepY, middle) = ((int)(cos * 65536), (int)(sin * 65536), (size - 1) / 2f);
            var radius = middle - 1;
            Parallel.For(0, 4, band =>
            {
                for (var row = size * band / 4; row < size * (band + 1) / 4; row++)
                {
                    var y = row - middle;
                    if (MathF.Abs(y) >= radius)
                        continue;
                    var half = MathF.Sqrt(radius * radius - y * y);
                    var (from, to) = ((int)MathF.Ceiling(middle - half), (int)MathF.Floor(middle + half));
                    var x = from - middle;
                    // In 1/65536 of a pixel; y counts down.
                    var (sourceX, sourceY) = ((int)((x * cos - y * sin + middle) * 65536), (int)((x * sin + y * cos + middle) * 65536));
                    for (var column = from; column <= to; column++, sourceX += stepX, sourceY += stepY)
                        into[row * size + column] =
                            Blend((sourceY >> 16) * size + (sourceX >> 16), (uint)(sourceX >> 8) & 0xFF, (uint)(sourceY >> 8) & 0xFF);
                }
            });
        }

        /// <summary>Mixes four neighbours, two channels at a time.</summary>
        uint Blend(int at, uint right, uint down)
        {
            var (a, b, c, d) = (source[at], source[at + 1], source[at + size], source[at + size + 1]);
            var (ofB, ofC, ofD) = (right * (256 - down) >> 8, (256 - right) * down >> 8, right * down >> 8);
            var ofA = 256 - ofB - ofC - ofD;
            const uint Pair = 0x00FF00FF;
            return (((a & Pair) * ofA + (b & Pair) * ofB + (c & Pair) * ofC + (d & Pair) * ofD) >> 8 & Pair)
                | ((a >> 8 & Pair) * ofA + (b >> 8 & Pair) * ofB + (c >> 8 & Pair) * ofC + (d >> 8 & Pair) * ofD & ~Pair);
        }
    }
}
