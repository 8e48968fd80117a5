using System.Runtime.InteropServices;
using Harbinet.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>Draws every frame whole, on the graphics card.</summary>
sealed unsafe class GlSurface : IWindowSurface
{
    const uint Rgba8 = 0x8058;
    const uint RendererName = 0x1F01;

    /// <summary>They do a graphics card's work on the processor, always for the whole window.</summary>
    static readonly string[] SoftwareRenderers =
        ["llvmpipe", "softpipe", "swrast", "SwiftShader", "Software", "GDI Generic", "Basic Render"];

    static readonly string[] LinuxCardDevices = ["/dev/dri", "/dev/nvidiactl", "/dev/dxg"];

    readonly SDL_Window* window;
    readonly SDL_GLContextState* gl;
    readonly GRContext context;
    GRBackendRenderTarget? target;
    SKSurface? surface;

    GlSurface(SDL_Window* window, SDL_GLContextState* gl, GRContext context)
    {
        this.window = window;
        this.gl = gl;
        this.context = context;
    }

    /// <summary>False where it is plain that there is none. Merely asking a software OpenGL for its name loads 60 MB for good.</summary>
    public static bool MayHaveCard => !OperatingSystem.IsLinux() || LinuxCardDevices.Any(Path.Exists);

    /// <summary>Call this before the window is made. Skia cuts shapes out with a stencil, which windows don't have unasked.</summary>
    public static void AskForStencil() => SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);

    /// <summary>Null where the system has no graphics card with an OpenGL that Skia can use.</summary>
    public static GlSurface? TryCreate(SDL_Window* window)
    {
        var gl = SDL_GL_CreateContext(window);
        if (gl is null)
            return null;
        SDL_GL_SetSwapInterval(1);
        using var functions = IsSoftware() ? null : GRGlInterface.Create() ?? GRGlInterface.CreateOpenGl(AddressOf);
        if (functions is not null && GRContext.CreateGl(functions) is { } context)
            return new GlSurface(window, gl, context);
        SDL_GL_DestroyContext(gl);
        return null;
    }

    public void Resize(int width, int height)
    {
        if ((width, height) == (target?.Width, target?.Height))
            return;
        surface?.Dispose();
        target?.Dispose();
        int stencil;
        SDL_GL_GetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, &stencil);
        target = new GRBackendRenderTarget(width, height, 0, stencil, new GRGlFramebufferInfo(0, Rgba8));
        surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new InvalidOperationException($"OpenGL gives no surface of {width} x {height} pixels.");
    }

    public void Draw()
    {
        FrameRenderer.Draw(surface!.Canvas, target!.Width, target.Height);
        Show();
    }

    public void Paint(Action<SKCanvas> paint)
    {
        paint(surface!.Canvas);
        Show();
    }

    public void Exposed() => World.NeedsDrawing();

    public void Dispose()
    {
        surface?.Dispose();
        target?.Dispose();
        context.Dispose();
        SDL_GL_DestroyContext(gl);
    }

    void Show()
    {
        context.Flush();
        SDL_GL_SwapWindow(window);
    }

    static bool IsSoftware()
    {
        var getString = (delegate* unmanaged<uint, IntPtr>)SDL_GL_GetProcAddress("glGetString");
        var name = getString is null ? "" : Marshal.PtrToStringUTF8(getString(RendererName)) ?? "";
        return SoftwareRenderers.Any(name.Contains);
    }

    // Skia takes an EGL name that it is given for a promise that there is an EGL display.
    static IntPtr AddressOf(string name) => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name);
}
