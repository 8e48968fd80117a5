using System.Runtime.InteropServices;
using Harbinet.Engine;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>
/// When a Wayland display ends while SDL waits to show a picture there, that wait never does. The game would stay on unseen, hold up
/// the computer's shutdown and keep the player's profile from the next start.
/// </summary>
sealed unsafe partial class WaylandWatch : IDisposable
{
    static readonly TimeSpan Interval = TimeSpan.FromSeconds(3);

    readonly nint display;
    readonly Timer timer;
    bool hasEnded;

    WaylandWatch(nint display)
    {
        this.display = display;
        timer = new Timer(_ => Look(), null, Interval, Interval);
    }

    /// <summary>Null where the window isn't Wayland's.</summary>
    public static WaylandWatch? Begin() => SDL_GetCurrentVideoDriver() == "wayland"
        ? new(SDL_GetPointerProperty(SDL_GetGlobalProperties(), SDL_PROP_GLOBAL_VIDEO_WAYLAND_WL_DISPLAY_POINTER, 0)) : null;

    public void Dispose()
    {
        using var finished = new ManualResetEvent(false);
        timer.Dispose(finished);
        finished.WaitOne();
    }

    void Look()
    {
        if (GetError(display) == 0)
            return;
        // Mostly the game learns of it too, and turns no more frames by the second look.
        if (hasEnded)
        {
            Log.Info("The Wayland display has ended.");
            Environment.Exit(1);
        }

        hasEnded = true;
    }

    [LibraryImport("libwayland-client.so.0", EntryPoint = "wl_display_get_error")]
    private static partial int GetError(nint display);
}
