namespace Harbinet.Protocol;

/// <summary>What starts the game and a server in their folder. Windows has no shell for "./play", and its way works everywhere.</summary>
public static class StartCommand
{
    public static readonly string Play = Of("./play", "Desktop", "zivazo");

    /// <summary>A terminal on Windows waits for a game's program, and hands it Ctrl+C, only by way of "cmd /c".</summary>
    public static readonly string Serve =
        (IsProgram && OperatingSystem.IsWindows() ? "cmd /c " : "") + Of("./serve", "Server", "zivazo " + Server);

    /// <summary>With this as its first word, the game's program is a server.</summary>
    public const string Server = "server";

    /// <summary>
    /// For machines without any "dotnet", game, server and runtime are one program, in which no code has a file of its own.
    /// </summary>
    public static bool IsProgram => typeof(object).Assembly.Location.Length == 0;

    static string Of(string script, string project, string program) => (IsProgram, OperatingSystem.IsWindows()) switch
    {
        (true, true) => $@".\{program}",
        (true, false) => $"./{program}",
        (false, true) => $"dotnet run -c Release --project src/{project} --",
        (false, false) => script,
    };
}
