using System.Runtime.InteropServices;
using Harbinet.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>The window with the surface that the game is drawn on.</summary>
sealed unsafe class GameWindow : IDisposable
{
    /// <summary>The window's colour until the first picture is ready: that of the room around the table.</summary>
    static readonly Action<SKCanvas> Dusk = static canvas => canvas.Clear(new SKColor(0x12, 0x33, 0x4A));

    readonly SDL_Window* window;
    readonly IWindowSurface surface;
    readonly WindowPlace place;
    readonly PointerShapes pointer;
    bool portrait = true;
    bool landscape = true;

    public GameWindow(string title)
    {
        try
        {
            SDL_SetAppMetadata("Zivazo", Application.Version, "zivazo");
            // A card table is no film: the desktop keeps its effects and may darken a forgotten screen.
            SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
            SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
            // One click on the close button would otherwise come as two requests.
            SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
            // Through XInput2 a quick click comes twice where the window manager listens to clicks too: a menu opens and closes again.
            SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
            // The click that brings a window forward counts as well: the turn's clock doesn't wait for a second one.
            SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
            if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
                throw new StartException(MissingLibrary() is { } missing
                    ? $"Zivazo needs the library {missing} to open its window: install it first."
                    : $"Zivazo needs a display to open its window, and none can be reached ({SDL_GetError()}).");
        }
        catch (DllNotFoundException error)
        {
            throw new StartException($"Zivazo can't open a window on this system: {error.Message}");
        }

        place = WindowPlace.Remembered();
        const SDL_WindowFlags flags =
            SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        GlSurface.AskForStencil();
        GlSurface? drawnByGl;
        using (XErrors.Ignore())
        {
            window = GlSurface.MayHaveCard
                ? SDL_CreateWindow(title, place.Width, place.Height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL)
                : null;
            drawnByGl = window is not null ? GlSurface.TryCreate(window) : null;
        }

        if (drawnByGl is null)
        {
            // A window that was made for OpenGL can't always be drawn on without it.
            if (window is not null)
                SDL_DestroyWindow(window);
            if (LeaveWayland())
                place = WindowPlace.Remembered();
            window = SDL_CreateWindow(title, place.Width, place.Height, flags);
            if (window is null)
                throw new StartException($"Zivazo can't open its window ({SDL_GetError()}).");
        }

        surface = drawnByGl ?? (IWindowSurface)new CpuSurface(window);
        Screen.IsPaintedByProcessor = drawnByGl is null;
        Log.Info($"Drawing {(drawnByGl is null ? "on the processor" : "through OpenGL")}, {SDL_GetCurrentVideoDriver()}.");
        place.ApplyTo(window);
        SDL_SetWindowMinimumSize(window, 320, 320);
        WindowIcon.ApplyTo(window);
        InputFeed.Connect();
        pointer = new PointerShapes();
        TakeSize();
        Paint(Dusk);
        Application.Vibrated += AskForAttention;
        _ = SystemNotifications.Connect();
        SDL_ShowWindow(window);
        if (place.IsMaximized || place.IsFullScreen)
        {
            // It grows only once the system has answered. The first picture should fill it.
            SDL_SyncWindow(window);
            TakeSize();
        }

        // A hidden window may lose what was drawn on it.
        Paint(Dusk);
    }

    /// <summary>Seconds between two pictures of the display.</summary>
    public double RefreshTime { get; private set; }

    public void Draw() => surface.Draw();

    /// <inheritdoc cref="IWindowSurface.Paint"/>
    public void Paint(Action<SKCanvas> paint) => surface.Paint(paint);

    /// <inheritdoc cref="IWindowSurface.Exposed"/>
    public void Exposed() => surface.Exposed();

    /// <summary>Tells the game how large the window is.</summary>
    public void TakeSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        if (width <= 0 || height <= 0)
            return;
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        RefreshTime = mode is not null && mode->refresh_rate >= 20 ? 1 / mode->refresh_rate : 1 / 60.0;
        surface.Resize(width, height);
        surface.Exposed();
        Screen.Resize(width, height, SDL_GetWindowPixelDensity(window) is > 0 and var density ? density : 1);
    }

    /// <summary>Holds the window in the shapes that the game's rotation switches allow.</summary>
    public void ApplyShapes()
    {
        var upright = Screen.AutorotateToPortrait || Screen.AutorotateToPortraitUpsideDown;
        var flat = Screen.AutorotateToLandscapeLeft || Screen.AutorotateToLandscapeRight;
        if ((upright, flat) == (portrait, landscape) || !(upright || flat))
            return;
        (portrait, landscape) = (upright, flat);
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        SDL_SetWindowAspectRatio(window, upright ? 0 : 1, flat ? 0 : 1);
        if (width > height ? !flat : !upright)
            SDL_SetWindowSize(window, height, width);
    }

    public void ShapePointer() => pointer.Show(EventSystem.PointerShape);

    /// <summary>Fills the display without a title bar, or stands in its former place again.</summary>
    public void ToggleFullScreen() =>
        SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);

    /// <summary>Comes into sight, also from the task bar.</summary>
    public void ComeForward()
    {
        if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0)
            SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
    }

    public void AskForText() => InputFeed.AskForText(window);

    /// <summary>Lights up in the list of windows while another one is in use.</summary>
    public void AskForAttention()
    {
        if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) == 0)
            SDL_FlashWindow(window, SDL_FlashOperation.SDL_FLASH_BRIEFLY);
    }

    public void RememberPlace() => place.Remember(window);

    public void Dispose()
    {
        Application.Vibrated -= AskForAttention;
        RememberPlace();
        // The window manager takes the frame away at once, and SDL may still ask for it.
        using var errors = XErrors.Ignore();
        surface.Dispose();
        SDL_DestroyWindow(window);
        if (!SystemNotifications.IsAsking)
            SDL_Quit();
    }

    /// <summary>
    /// Wayland gets the processor's pictures through a software OpenGL only, at half the speed, or not at all where that is missing. The X
    /// server that mostly runs beside it takes them as they are.
    /// </summary>
    static bool LeaveWayland()
    {
        if (SDL_GetCurrentVideoDriver() != "wayland")
            return false;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland");
        return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Without one of these, SDL takes an X server's display for none.</summary>
    static string? MissingLibrary() =>
        !OperatingSystem.IsLinux() || string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))
            ? null
            : Array.Find(["libX11.so.6", "libXext.so.6"], static name => !NativeLibrary.TryLoad(name, out _));
}
