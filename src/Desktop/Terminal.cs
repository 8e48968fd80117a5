using System.Runtime.InteropServices;

namespace Harbinet.Desktop;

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

    [DllImport("kernel32")]
    static extern bool AttachConsole(int process);

    [DllImport("kernel32")]
    static extern bool AllocConsole();
}
