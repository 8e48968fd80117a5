using Harbinet.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>What the game is drawn on, and how that reaches the window.</summary>
abstract unsafe class WindowSurface(SDL_Window* window) : IDisposable
{
    SKSurface? surface;
    int width;
    int height;

    protected SDL_Window* Window => window;

    public void Resize(int width, int height)
    {
        if ((width, height) == (this.width, this.height))
            return;
        surface?.Dispose();
        surface = null;
        (this.width, this.height) = (width, height);
    }

    /// <summary>Draws the world and shows it; waits for the display where the system can do that.</summary>
    public void Draw()
    {
        surface ??= Create(width, height);
        FrameRenderer.Draw(surface.Canvas, width, height);
        Show(surface);
    }

    public void Fill(Color color)
    {
        surface ??= Create(width, height);
        surface.Canvas.Clear(color.ToSkia());
        Show(surface);
    }

    public virtual void Dispose() => surface?.Dispose();

    protected abstract SKSurface Create(int width, int height);

    protected abstract void Show(SKSurface drawn);
}

sealed unsafe class GlSurface : WindowSurface
{
    const uint Rgba8 = 0x8058;

    readonly SDL_GLContextState* gl;
    readonly GRContext context;
    GRBackendRenderTarget? target;

    GlSurface(SDL_Window* window, SDL_GLContextState* gl, GRContext context) : base(window)
    {
        this.gl = gl;
        this.context = context;
    }

    /// <summary>Call this before the window is made. Skia cuts shapes out with a stencil, which windows don't have unasked.</summary>
    public static void AskForStencil() => SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);

    /// <summary>Null where the system offers no OpenGL that Skia can use.</summary>
    public static GlSurface? TryCreate(SDL_Window* window)
    {
        var gl = SDL_GL_CreateContext(window);
        if (gl is null)
            return null;
        SDL_GL_SetSwapInterval(1);
        using var functions = GRGlInterface.Create() ?? GRGlInterface.CreateOpenGl(AddressOf);
        if (functions is not null && GRContext.CreateGl(functions) is { } context)
            return new GlSurface(window, gl, context);
        SDL_GL_DestroyContext(gl);
        return null;
    }

    public override void Dispose()
    {
        base.Dispose();
        target?.Dispose();
        context.Dispose();
        SDL_GL_DestroyContext(gl);
    }

    protected override SKSurface Create(int width, int height)
    {
        target?.Dispose();
        int stencil;
        SDL_GL_GetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, &stencil);
        target = new GRBackendRenderTarget(width, height, 0, stencil, new GRGlFramebufferInfo(0, Rgba8));
        return SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new InvalidOperationException($"OpenGL gives no surface of {width} x {height} pixels.");
    }

    protected override void Show(SKSurface drawn)
    {
        context.Flush();
        SDL_GL_SwapWindow(Window);
    }

    // Skia takes an EGL name that it is given for a promise that there is an EGL display.
    static IntPtr AddressOf(string name) => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name);
}

sealed unsafe class CpuSurface(SDL_Window* window) : WindowSurface(window)
{
    SDL_Surface* picture;

    public override void Dispose()
    {
        base.Dispose();
        SDL_DestroySurface(picture);
    }

    protected override SKSurface Create(int width, int height)
    {
        SDL_DestroySurface(picture);
        picture = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        return SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque), picture->pixels, picture->pitch);
    }

    protected override void Show(SKSurface drawn)
    {
        drawn.Flush();
        // The window has a new surface after each change of its size.
        var target = SDL_GetWindowSurface(Window);
        if (target is null)
            return;
        SDL_SetWindowSurfaceVSync(Window, 1);
        SDL_BlitSurface(picture, null, target, null);
        SDL_UpdateWindowSurface(Window);
    }
}
