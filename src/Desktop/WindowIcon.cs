using Harbinet.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Harbinet.Desktop;

static unsafe class WindowIcon
{
    public static void ApplyTo(SDL_Window* window)
    {
        using var file = typeof(WindowIcon).Assembly.GetManifestResourceStream("icon.ico");
        using var codec = SKCodec.Create(file);
        // It decodes only at its own size; the desktop scales it.
        using var icon = SKBitmap.Decode(
            codec, new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        var surface = SDL_CreateSurfaceFrom(
            icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, icon.GetPixels(), icon.RowBytes);
        if (!SDL_SetWindowIcon(window, surface))
            Log.Info($"The window has no icon: {SDL_GetError()}");
        SDL_DestroySurface(surface);
    }
}
