using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Harbinet.Engine;
using SDL;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>
/// Turns the frames: as fast as the display while something moves, slowly while nothing does, and at once when the
/// player acts. Only a minimised or hidden window is paused; several side by side all play on.
/// </summary>
sealed unsafe class FrameLoop(GameWindow window, SoundDevice sound)
{
    /// <summary>So many frames without a change, and the window counts as idle.</summary>
    const int QuietFrames = 12;
    const double IdleSeconds = 1 / 30.0;
    const long MillisecondsBetweenChores = 2000;

    static FrameLoop? current;

    long nextChores;
    long lastFrame = Stopwatch.GetTimestamp();
    int quiet;
    bool seen = true;
    bool paused;

    public void Run()
    {
        current = this;
        using var watch = WaylandWatch.Begin();
        SDL_AddEventWatch(&DrawWhileResized, IntPtr.Zero);
        while (!Application.IsQuitRequested)
        {
            Wait();
            Turn();
            DoChores();
        }

        SDL_RemoveEventWatch(&DrawWhileResized, IntPtr.Zero);
        current = null;
    }

    /// <summary>
    /// Windows and macOS keep the program waiting for as long as the player drags an edge or the title bar. They ask for
    /// pictures meanwhile, so the game goes on.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool DrawWhileResized(IntPtr userData, SDL_Event* happened)
    {
        const int live = 1;
        if ((SDL_EventType)happened->type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || happened->window.data1 != live)
            return true;
        try
        {
            current?.TurnAtNewSize();
        }
        catch (Exception error)
        {
            // Nothing may pass through the system's own code above.
            Log.Exception(error, "A frame while the window is resized");
        }

        return true;
    }

    void DoChores()
    {
        if (Environment.TickCount64 < nextChores)
            return;
        nextChores = Environment.TickCount64 + MillisecondsBetweenChores;
        NativeHeap.Trim();
        sound.SeekServer();
        // Once it is minimised or maximised, it has no place worth keeping.
        window.RememberPlace();
    }

    void TurnAtNewSize()
    {
        window.TakeSize();
        Turn();
    }

    /// <summary>One frame.</summary>
    void Turn()
    {
        var now = Stopwatch.GetTimestamp();
        var seconds = Stopwatch.GetElapsedTime(lastFrame, now).TotalSeconds;
        lastFrame = now;
        Reminders.Turn(DateTime.Now);
        World.Step(seconds);
        window.ApplyShapes();
        window.AskForText();
        window.ShapePointer();
        // The display may be why the game ends.
        if (World.DrawingNeeded && seen && !Application.IsQuitRequested)
        {
            quiet = 0;
            window.Draw();
        }
        else
        {
            quiet++;
        }

        World.EndFrame();
    }

    /// <summary>Takes what the player did until the next frame is due. Input ends the slow pace of an idle window at once.</summary>
    void Wait()
    {
        SDL_Event happened;
        while (MillisecondsLeft() is > 0 and var left && SDL_WaitEventTimeout(&happened, left))
            Handle(happened);
        while (SDL_PollEvent(&happened))
            Handle(happened);
    }

    int MillisecondsLeft()
    {
        var isSlow = quiet > QuietFrames || !seen || (World.IsDearToPaint && Screen.IsPaintedByProcessor);
        var frame = isSlow ? IdleSeconds : Math.Max(window.RefreshTime, 1.0 / Application.TargetFrameRate);
        return (int)((frame - Stopwatch.GetElapsedTime(lastFrame).TotalSeconds) * 1000);
    }

    void Handle(in SDL_Event happened)
    {
        if (InputFeed.IsForFullScreen(happened))
        {
            if (!happened.key.repeat)
                window.ToggleFullScreen();
            return;
        }

        if (InputFeed.Take(happened))
        {
            quiet = 0;
            return;
        }

        switch ((SDL_EventType)happened.type)
        {
            // The Wayland display has ended, and nobody could answer a question.
            case SDL_EventType.SDL_EVENT_QUIT when OperatingSystem.IsLinux():
                Application.Quit();
                break;
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                Application.AskToQuit();
                if (!Application.IsQuitRequested)
                    window.ComeForward();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
                window.TakeSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED:
                seen = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                seen = true;
                window.Exposed();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                Pause(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                Pause(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                Reminders.ChangeFront(true);
                break;
            case SDL_EventType.SDL_EVENT_NOTIFICATION_ACTION_INVOKED:
                SystemNotifications.Open((uint)happened.notification.which);
                window.ComeForward();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED:
                sound.TryOpen();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED:
                sound.NoteLoss();
                break;
        }
    }

    void Pause(bool pause)
    {
        seen = !pause;
        if (pause == paused)
            return;
        paused = pause;
        sound.Pause(pause);
        if (pause)
        {
            World.Focus(false);
            World.Pause(true);
        }
        else
        {
            World.Pause(false);
            World.Focus(true);
            window.Exposed();
        }
    }
}
