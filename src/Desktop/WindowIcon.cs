using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Harbinet.Desktop;

static unsafe class WindowIcon
{
    public static void ApplyTo(SDL_Window* window)
    {
        using var file = typeof(WindowIcon).Assembly.GetManifestResourceStream("icon.png");
        using var icon = SKBitmap.Decode(file, new SKImageInfo(128, 128, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        if (icon is null)
            return;
        var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }
}
