using System.Runtime.InteropServices;

namespace Harbinet.Desktop;

/// <summary>For a program that Windows starts without one.</summary>
static class Terminal
{
    const int OfWhoStartedIt = -1;

    /// <summary>Windows gives a game none, and whoever runs a server by the game's program reads what it says, and stops it there.</summary>
    public static void Open()
    {
        // The home server writes to the game that started it.
        if (OperatingSystem.IsWindows() && Console.OpenStandardOutput() == Stream.Null && !AttachConsole(OfWhoStartedIt))
            AllocConsole();
    }

    /// <summary>Whoever starts the game from the files on Windows has no terminal to read in.</summary>
    public static void Say(TextWriter terminal, string text)
    {
        terminal.WriteLine(text);
        // By the system itself: the game's own libraries may be what is missing.
        if (OperatingSystem.IsWindows() && Console.IsErrorRedirected)
            _ = MessageBoxW(0, text, "Zivazo", 0);
    }

    [DllImport("user32", CharSet = CharSet.Unicode)]
    static extern int MessageBoxW(nint window, string text, string caption, uint kind);

    [DllImport("kernel32")]
    static extern bool AttachConsole(int process);

    [DllImport("kernel32")]
    static extern bool AllocConsole();
}
