using System.Collections;
using Harbinet.Desktop;
using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Tools.RandomPlay;
using static SDL.SDL3;

namespace Harbinet.Bench;

/// <summary>What a visitor to the real window does, step by step, one in each frame. It needs a display of 1920 x 1080.</summary>
static class WindowScript
{
    /// <summary>Opens the window with a profile of its own, and closes it when the script is over.</summary>
    /// <param name="hasOwnServer">The game is started with a server in this process; otherwise the home server is woken.</param>
    public static void Play(Action<IServerLine> startGame, IEnumerator script, bool hasOwnServer)
    {
        var folder = Directory.CreateTempSubdirectory("zivazo-bench-");
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", folder.FullName);
        var steps = new Stack<IEnumerator>([script]);
        Environment.ExitCode |= GameProgram.Run(["--profile", "bench"], line =>
        {
            startGame(line);
            // The game drops all routines when it starts, so the script is stepped from outside.
            World.FrameEnded += () => Advance(steps);
        }, wakesServer: !hasOwnServer);
        folder.Delete(recursive: true);
    }

    public static IEnumerator Wait(double seconds, Action? meanwhile = null)
    {
        var end = Time.RealtimeSinceStartup + seconds;
        return Until(() => Time.RealtimeSinceStartup >= end, meanwhile);
    }

    public static IEnumerator Until(Func<bool> done, Action? meanwhile = null)
    {
        while (!done())
        {
            meanwhile?.Invoke();
            yield return null;
        }
    }

    /// <summary>False when nothing of that name can be pressed.</summary>
    public static bool Click(string name)
    {
        var target = Reach.Pressables().Find(target => target.Name == name || IsInside(target.Object.Transform.Parent));
        if (target.Object is not null)
            target.Click();
        return target.Object is not null;

        bool IsInside(Transform? part) => part is not null && (part.Name == name || IsInside(part.Parent));
    }

    public static void GoBack()
    {
        Keyboard.Press(Key.Escape);
        Keyboard.Release(Key.Escape);
    }

    /// <summary>Pulls the window's corner there, through the sizes between.</summary>
    public static IEnumerator DragCorner(int width, int height, int steps)
    {
        var (fromWidth, fromHeight) = (Screen.Width, Screen.Height);
        for (var step = 1; step <= steps; step++)
        {
            Resize(fromWidth + (width - fromWidth) * step / steps, fromHeight + (height - fromHeight) * step / steps);
            yield return Wait(0.1);
        }
    }

    public static unsafe void Resize(int width, int height)
    {
        using var windows = SDL_GetWindows();
        SDL_SetWindowPosition(windows![0], 0, 0);
        SDL_SetWindowSize(windows[0], width, height);
    }

    static void Advance(Stack<IEnumerator> steps)
    {
        if (!steps.TryPeek(out var step))
            Application.Quit();
        else if (!step.MoveNext())
            steps.Pop();
        else if (step.Current is IEnumerator inner)
            steps.Push(inner);
    }
}
