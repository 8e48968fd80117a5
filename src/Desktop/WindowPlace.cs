using Harbinet.Engine;
using SDL;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>
/// Where the window last stood in a size of its own, not minimised or maximised. At first it lies on its side where the display does.
/// Where its former size is too large for the display, it becomes smaller and keeps its shape, unless letters
/// would be tiny in an upright one.
/// </summary>
sealed unsafe class WindowPlace
{
    const float Shape = 16 / 9f;
    const int UprightHeight = 960;
    const int WideHeight = 810;
    const int LeastRoomToStand = 700;

    int? x;
    int? y;

    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>Whether it filled the display when the game was closed.</summary>
    public bool IsMaximized { get; private init; }

    /// <summary>Whether it did so without a title bar.</summary>
    public bool IsFullScreen { get; private init; }

    public static WindowPlace Remembered()
    {
        var place = new WindowPlace
        {
            Width = Preferences.GetInt(Key("Width")), Height = Preferences.GetInt(Key("Height")),
            IsMaximized = Preferences.GetInt(Key("IsMaximized")) != 0, IsFullScreen = Preferences.GetInt(Key("IsFullScreen")) != 0,
        };
        if (Preferences.HasKey(Key("X")))
            (place.x, place.y) = (Preferences.GetInt(Key("X")), Preferences.GetInt(Key("Y")));
        place.FindRoom();
        return place;
    }

    public void ApplyTo(SDL_Window* window)
    {
        if (x is { } left && y is { } top)
            SDL_SetWindowPosition(window, left, top);
        if (IsMaximized)
            SDL_MaximizeWindow(window);
        if (IsFullScreen)
            SDL_SetWindowFullscreen(window, true);
    }

    public void Remember(SDL_Window* window)
    {
        var flags = SDL_GetWindowFlags(window);
        var isFullScreen = (flags & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        Preferences.SetInt(Key("IsFullScreen"), isFullScreen ? 1 : 0);
        if (isFullScreen || (flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0)
            return;
        // The place from before is kept, for when the window becomes smaller again.
        var isMaximized = (flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        Preferences.SetInt(Key("IsMaximized"), isMaximized ? 1 : 0);
        if (isMaximized)
            return;
        int width, height, left, top;
        if (!SDL_GetWindowSize(window, &width, &height) || !SDL_GetWindowPosition(window, &left, &top))
            return;
        Preferences.SetInt(Key("Width"), width);
        Preferences.SetInt(Key("Height"), height);
        Preferences.SetInt(Key("X"), left);
        Preferences.SetInt(Key("Y"), top);
    }

    /// <summary>The display of last time may be gone, or smaller now, and the hand of cards lies at the window's lower edge.</summary>
    void FindRoom()
    {
        const int leastTitleBar = 24;
        var display = x is { } left && y is { } top ? DisplayAt(left + Width / 2, top + 20) : 0;
        var room = RoomOn(display != 0 ? display : SDL_GetPrimaryDisplay());
        var isTooLarge = Width > room?.w || Height > room?.h - leastTitleBar;
        if (isTooLarge || Width < 100 || Height < 100)
            ChooseSize();
        // Wayland names a display's corner for every window. Elsewhere the title bar would be out of sight there.
        if (isTooLarge || display == 0 || (x <= room?.x && y <= room?.y))
            (x, y) = (null, null);
        else if (room is { } bounds)
            (x, y) =
                (Math.Clamp(x!.Value, bounds.x, bounds.x + bounds.w - Width), Math.Clamp(y!.Value, bounds.y, bounds.y + bounds.h - Height));
    }

    static string Key(string part) => Preferences.Everywhere($"Window.{part}");

    void ChooseSize()
    {
        var display = SDL_GetPrimaryDisplay();
        // Some systems measure windows in real pixels: there a dense display needs a larger number.
        var mode = SDL_GetCurrentDisplayMode(display);
        var scale =
            Math.Max(1, SDL_GetDisplayContentScale(display) / (mode is not null && mode->pixel_density > 0 ? mode->pixel_density : 1));
        var room = RoomOn(display);
        var liesOnItsSide = Width > Height || room?.h < LeastRoomToStand * scale || (Width == 0 && room?.w > room?.h * 1.4f);
        var height = (liesOnItsSide ? WideHeight : UprightHeight) * scale;
        const int titleBar = 40;
        if (room is { } bounds)
            height = Math.Min(height, bounds.h - titleBar * scale);
        Height = (int)height;
        Width = liesOnItsSide ? (int)Math.Min(room?.w ?? float.MaxValue, height * Shape) : (int)MathF.Round(height / Shape);
    }

    /// <summary>What task bars and the like leave free, where the system tells it.</summary>
    static SDL_Rect? RoomOn(SDL_DisplayID display)
    {
        SDL_Rect room;
        return SDL_GetDisplayUsableBounds(display, &room) && room.h > 400 ? room : null;
    }

    /// <summary>0 where no display is.</summary>
    static SDL_DisplayID DisplayAt(int x, int y)
    {
        using var displays = SDL_GetDisplays();
        for (var i = 0; i < displays?.Count; i++)
        {
            SDL_Rect bounds;
            if (SDL_GetDisplayBounds(displays[i], &bounds) && x >= bounds.x
                && x < bounds.x + bounds.w && y >= bounds.y && y < bounds.y + bounds.h)
                return displays[i];
        }

        return 0;
    }
}
