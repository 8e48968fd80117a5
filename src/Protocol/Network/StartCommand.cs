namespace Harbinet.Protocol;

/// <summary>What starts the game and a server in their folder. Windows has no shell for "./play", and its way works everywhere.</summary>
public static class StartCommand
{
    public static readonly string Play = OperatingSystem.IsWindows() ? Run("Desktop") : "./play";

    public static readonly string Serve = OperatingSystem.IsWindows() ? Run("Server") : "./serve";

    static string Run(string project) => $"dotnet run -c Release --project src/{project} --";
}
