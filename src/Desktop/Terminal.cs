using System.Runtime.InteropServices;
using Harbinet.Protocol;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>For a program that Windows starts without one.</summary>
static class Terminal
{
    const int OfWhoStartedIt = -1;

    /// <summary>
    /// Windows gives a game none, and whoever runs a server by the game's program reads what it says, and stops it there.
    /// </summary>
    public static void Open()
    {
        // The home server writes to the game that started it.
        if (OperatingSystem.IsWindows() && Console.OpenStandardOutput() == Stream.Null && !AttachConsole(OfWhoStartedIt))
            AllocConsole();
    }

    /// <summary>Whoever starts the game from the files has no terminal to read in.</summary>
    public static unsafe void Say(TextWriter terminal, string text)
    {
        terminal.WriteLine(text);
        if (!Console.IsErrorRedirected)
            return;
        // By the system itself: the game's own libraries may be what is missing.
        if (OperatingSystem.IsWindows())
            _ = MessageBoxW(0, text, "Zivazo", 0);
        // Elsewhere help is asked for in a terminal or by a script, and a window would hold that up.
        else if (terminal == Console.Error && StartCommand.IsProgram
            && NativeLibrary.TryLoad("SDL3", typeof(SDL.SDL3).Assembly, null, out _))
            SDL_ShowSimpleMessageBox(default, "Zivazo", text, null);
    }

    [DllImport("user32", CharSet = CharSet.Unicode)]
    static extern int MessageBoxW(nint window, string text, string caption, uint kind);

    [DllImport("kernel32")]
    static extern bool AttachConsole(int process);

    [DllImport("kernel32")]
    static extern bool AllocConsole();
}
