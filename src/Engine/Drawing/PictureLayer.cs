using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>A picture that is laid over others to make a new one.</summary>
/// <param name="Window">Where it is seen, from the upper left corner; the whole without it.</param>
/// <param name="Margin">What it leaves free in its window. A picture that is wider than high fills the window instead, and is cut.</param>
public readonly record struct PictureLayer(Sprite Picture, Color? Tint = null, Rect? Window = null, float Margin = 0)
{
    /// <summary>One picture out of several, drawn once at each size and as cheap to show as any other.</summary>
    public static Sprite Join(string name, int width, int height, params PictureLayer[] layers)
    {
        return new(new DrawnTexture(DrawAll, width, height)
        {
            Name = name,
            IsStrangers = Array.Exists(layers, static layer => layer.Picture.Texture is DrawnTexture { IsStrangers: true }),
        });

        SKPicture DrawAll()
        {
            using var recorder = new SKPictureRecorder();
            var canvas = recorder.BeginRecording(SKRect.Create(width, height));
            foreach (var layer in layers)
                layer.Draw(canvas, new Rect(0, 0, width, height));
            return recorder.EndRecording();
        }
    }

    void Draw(SKCanvas canvas, Rect whole)
    {
        var (window, size) = (Window ?? whole, Picture.Rect.Size);
        var fits = size.X > size.Y
            ? MathF.Max(window.Width / size.X, window.Height / size.Y)
            : MathF.Min((window.Width - 2 * Margin) / size.X, (window.Height - 2 * Margin) / size.Y);
        canvas.Save();
        canvas.ClipRect(SKRect.Create(window.X, window.Y, window.Width, window.Height), antialias: true);
        if (Tint is { } tint)
        {
            using var paint = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(tint.ToSkia(), SKBlendMode.Modulate) };
            canvas.SaveLayer(paint);
        }

        size *= fits;
        canvas.Translate(window.Center.X - size.X / 2, window.Center.Y - size.Y / 2);
        canvas.Scale(fits);
        Picture.Texture.DrawOnto(canvas, Picture.Texture.Width, Picture.Texture.Height);
        canvas.RestoreToCount(1);
    }
}
