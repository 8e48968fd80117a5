using Harbinet.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>Draws on the processor, and sends the window only the parts that have changed.</summary>
sealed unsafe class CpuSurface : IWindowSurface
{
    readonly SDL_Window* window;
    SDL_Surface* picture;
    KeptFrame? frame;
    bool isExposed;

    public CpuSurface(SDL_Window* window)
    {
        this.window = window;
        // Left to itself, SDL would show the pixels through the software OpenGL that was just turned down.
        if (SDL_GetCurrentVideoDriver() is "x11" or "windows")
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        if (SDL_GetWindowSurface(window) is null)
            throw new StartException($"Zivazo can't draw in its window ({SDL_GetError()}).");
    }

    SKImageInfo Format => new(picture->w, picture->h, SKColorType.Bgra8888, SKAlphaType.Premul);

    public void Resize(int width, int height)
    {
        if (picture is not null && (width, height) == (picture->w, picture->h))
            return;
        Dispose();
        picture = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        if (picture is null)
            throw new InvalidOperationException($"There is no picture of {width} x {height} pixels: {SDL_GetError()}");
        frame = new KeptFrame(Format, picture->pixels, picture->pitch);
    }

    public void Draw()
    {
        var changes = frame!.Draw();
        // The window has a new, empty surface after each change of its size.
        isExposed |= !SDL_WindowHasSurface(window);
        if (isExposed)
            Show([SKRectI.Create(picture->w, picture->h)]);
        else if (changes.Length > 0)
            Show(changes);
    }

    public void Paint(Action<SKCanvas> paint)
    {
        using (var surface = SKSurface.Create(Format, picture->pixels, picture->pitch))
            paint(surface.Canvas);
        Show([SKRectI.Create(picture->w, picture->h)]);
        isExposed = true;
    }

    public void Exposed()
    {
        isExposed = true;
        World.NeedsDrawing();
    }

    public void Dispose()
    {
        frame?.Dispose();
        SDL_DestroySurface(picture);
    }

    void Show(ReadOnlySpan<SKRectI> parts)
    {
        var target = SDL_GetWindowSurface(window);
        if (target is null)
            return;
        // The window may have shrunk since the game took its size. For a part from beyond the edge, the X library ends the program.
        var edge = SKRectI.Create(target->w, target->h);
        var areas = new SDL_Rect[parts.Length];
        fixed (SDL_Rect* first = areas)
        {
            for (var i = 0; i < parts.Length; i++)
            {
                var part = SKRectI.Intersect(parts[i], edge);
                first[i] = new SDL_Rect { x = part.Left, y = part.Top, w = part.Width, h = part.Height };
                SDL_BlitSurface(picture, first + i, target, first + i);
            }

            isExposed = !SDL_UpdateWindowSurfaceRects(window, first, parts.Length);
        }
    }
}
