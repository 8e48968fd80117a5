using System.Diagnostics;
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
    const int IdleMilliseconds = 33;

    long lastFrame = Stopwatch.GetTimestamp();
    int quiet;
    bool seen = true;
    bool paused;

    public void Run()
    {
        while (!Application.IsQuitRequested)
        {
            Wait();
            var now = Stopwatch.GetTimestamp();
            var seconds = Stopwatch.GetElapsedTime(lastFrame, now).TotalSeconds;
            lastFrame = now;
            World.Step(seconds);
            window.ApplyShapes();
            if (World.DrawingNeeded && seen)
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
    }

    /// <summary>Takes what the player did, waiting for it as long as the next frame may be away.</summary>
    void Wait()
    {
        SDL_Event happened;
        var rest = window.RefreshTime - Stopwatch.GetElapsedTime(lastFrame).TotalSeconds;
        var milliseconds = quiet > QuietFrames || !seen ? IdleMilliseconds : (int)(rest * 1000);
        if (milliseconds > 0 && SDL_WaitEventTimeout(&happened, milliseconds))
            Handle(happened);
        while (SDL_PollEvent(&happened))
            Handle(happened);
    }

    void Handle(in SDL_Event happened)
    {
        if (InputFeed.Take(happened))
        {
            quiet = 0;
            return;
        }

        switch ((SDL_EventType)happened.type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                Application.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                window.TakeSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED:
                seen = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                seen = true;
                World.NeedsDrawing();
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
            window.RememberPlace();
        }
        else
        {
            World.Pause(false);
            World.Focus(true);
            World.NeedsDrawing();
        }
    }
}
