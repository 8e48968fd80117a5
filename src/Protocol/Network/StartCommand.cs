using System.Runtime.InteropServices;

namespace Harbinet.Protocol;

/// <summary>What starts the game and a server in their folder. Windows has no shell for "./play", and its way works everywhere.</summary>
public static class StartCommand
{
    public static readonly string Play = Of("./play", "Desktop", "zivazo");

    public static readonly string Serve = Of("./serve", "Server", "zivazo-server");

    /// <summary>A build that brings its runtime along has programs that start by themselves, for machines without any "dotnet".</summary>
    public static bool IsProgram => RuntimeEnvironment.GetRuntimeDirectory() == AppContext.BaseDirectory;

    static string Of(string script, string project, string program) => (IsProgram, OperatingSystem.IsWindows()) switch
    {
        (true, true) => $@".\{program}",
        (true, false) => $"./{program}",
        (false, true) => $"dotnet run -c Release --project src/{project} --",
        (false, false) => script,
    };
}
