using Harbinet.Engine;
using SDL;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>Where the window stood when the game was closed; upright and as large as the display allows at first.</summary>
sealed unsafe class WindowPlace
{
    const int FirstWidth = 540;
    const int FirstHeight = 960;
    const string Key = "Window.";

    int? x;
    int? y;

    public int Width { get; private set; }

    public int Height { get; private set; }

    public static WindowPlace Remembered()
    {
        var place = new WindowPlace { Width = Preferences.GetInt(Key + "Width"), Height = Preferences.GetInt(Key + "Height") };
        if (place.Width < 100 || place.Height < 100)
            place.ChooseSize();
        else if (Preferences.HasKey(Key + "X"))
            (place.x, place.y) = (Preferences.GetInt(Key + "X"), Preferences.GetInt(Key + "Y"));
        return place;
    }

    public void ApplyTo(SDL_Window* window)
    {
        // A display that was there last time may be gone.
        if (x is { } left && y is { } top && IsOnDisplay(left + Width / 2, top + 20))
            SDL_SetWindowPosition(window, left, top);
    }

    public void Remember(SDL_Window* window)
    {
        const SDL_WindowFlags unusual =
            SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        if ((SDL_GetWindowFlags(window) & unusual) != 0)
            return;
        int width, height, left, top;
        if (!SDL_GetWindowSize(window, &width, &height) || !SDL_GetWindowPosition(window, &left, &top))
            return;
        Preferences.SetInt(Key + "Width", width);
        Preferences.SetInt(Key + "Height", height);
        Preferences.SetInt(Key + "X", left);
        Preferences.SetInt(Key + "Y", top);
    }

    void ChooseSize()
    {
        var display = SDL_GetPrimaryDisplay();
        // Some systems measure windows in real pixels: there a dense display needs a larger number.
        var mode = SDL_GetCurrentDisplayMode(display);
        var scale = Math.Max(1, SDL_GetDisplayContentScale(display) / (mode is not null && mode->pixel_density > 0 ? mode->pixel_density : 1));
        var height = FirstHeight * scale;
        SDL_Rect room;
        const int titleBar = 40;
        if (SDL_GetDisplayUsableBounds(display, &room) && room.h > 400)
            height = Math.Min(height, room.h - titleBar * scale);
        Height = (int)height;
        Width = (int)MathF.Round(height * FirstWidth / FirstHeight);
    }

    static bool IsOnDisplay(int x, int y)
    {
        using var displays = SDL_GetDisplays();
        for (var i = 0; i < displays?.Count; i++)
        {
            SDL_Rect bounds;
            if (SDL_GetDisplayBounds(displays[i], &bounds) && x >= bounds.x && x < bounds.x + bounds.w && y >= bounds.y && y < bounds.y + bounds.h)
                return true;
        }

        return false;
    }
}
