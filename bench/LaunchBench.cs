using System.Diagnostics;
using System.Text.Json.Nodes;
using Harbinet.Protocol;
using Harbinet.Server.Host;
using Harbinet.Tools;

namespace Harbinet.Bench;

/// <summary>
/// How long a returning player waits after typing ./play, with no home server running: for the loading screen, and until the
/// first screen can be used. Ten starts, or as many as it is told. It runs in the project's folder and needs a display.
/// </summary>
[Bench("launch")]
static class LaunchBench
{
    const string LoadingScreen = "The first picture is shown.";
    const string FirstScreen = "The first screen can be used.";

    static readonly string Play = Path.GetFullPath("play");
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    public static void Run(string[] args)
    {
        var data = Directory.CreateTempSubdirectory("zivazo-bench-");
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", data.FullName);
        // Asking for help builds the program.
        Process.Start(new ProcessStartInfo(Play, "--help") { RedirectStandardOutput = true })!.StandardOutput.ReadToEnd();
        MakeSeasonedPlayer();
        Launch();

        var starts = Enumerable.Range(0, args is [var count] ? int.Parse(count) : 10).Select(static _ => Launch()).ToArray();
        Report("loading screen", starts.Select(static start => start.Loading));
        Report("first screen", starts.Select(static start => start.Usable));
        data.Delete(recursive: true);
    }

    /// <summary>
    /// For the first start, the home server is one in this process that spares new accounts the lesson and the first steps.
    /// </summary>
    static void MakeSeasonedPlayer()
    {
        var server = ServerProgram.Run(["--home", "--data", UserFolder.HomeServer, "--linger", "10"],
            static () => [new RiggedPlayer(new()) { IsGameStarting = static () => true }]);
        SpinWait.SpinUntil(static () => HomeServer.Running(UserFolder.HomeServer) is not null, Patience);
        Launch();
        AcceptTerms(HomeServer.Running(UserFolder.HomeServer)!.Value.Address);
        server.Wait();
    }

    /// <summary>The server of the measured starts asks whoever hasn't accepted them, and this player has been here before.</summary>
    static void AcceptTerms(Uri server)
    {
        using var http = new HttpClient { BaseAddress = server };
        var device = File.ReadLines(Path.Combine(UserFolder.Path, "Player 1", "device-id")).First();
        var latest = JsonNode.Parse(Post("consent-status"))!;
        Post("consents", ("legal.terms_conditions", UrlOf("termsConditions")), ("legal.privacy_policy", UrlOf("privacyPolicy")));

        string UrlOf(string document) => (string)latest[document]!["url"]!;

        string Post(string call, params (string Name, string Value)[] fields)
        {
            var form = fields.Append(("id", device)).Append(("lang", "English"))
                .ToDictionary(static field => field.Item1, static field => field.Item2);
            return http.PostAsync($"/legal/{call}", new FormUrlEncodedContent(form))
                .Result.EnsureSuccessStatusCode().Content.ReadAsStringAsync().Result;
        }
    }

    static (double Loading, double Usable) Launch()
    {
        var log = Path.Combine(UserFolder.Path, "Player 1", "log.txt");
        if (File.Exists(log))
            File.Delete(log);
        var typed = DateTime.Now;
        using var game = Process.Start(Play);
        try
        {
            while (SecondsUntil(FirstScreen) is null)
            {
                if (game.HasExited || DateTime.Now - typed > Patience)
                    throw new InvalidOperationException($"The game did not reach its first screen; see {log}.");
                Thread.Sleep(500);
            }

            return (SecondsUntil(LoadingScreen)!.Value, SecondsUntil(FirstScreen)!.Value);
        }
        finally
        {
            // Asked to end, as a player would: only then is the list of what the next start compiles ahead kept.
            End(game.Id);
            if (HomeServer.Running(UserFolder.HomeServer) is { } server && server.ProcessId != Environment.ProcessId)
                End(server.ProcessId);
        }

        double? SecondsUntil(string text) => File.Exists(log) && File.ReadLines(log).FirstOrDefault(line => line.EndsWith(text)) is { } line
            ? (TimeOnly.Parse(line.Split(' ')[0]) - TimeOnly.FromDateTime(typed)).TotalSeconds
            : null;
    }

    static void End(int processId)
    {
        using var process = Process.GetProcessById(processId);
        Process.Start("sh", ["-c", $"kill {processId}"]).WaitForExit();
        process.WaitForExit();
    }

    static void Report(string what, IEnumerable<double> seconds)
    {
        double[] sorted = [.. seconds.Order()];
        Console.WriteLine($"{what,-16}{sorted[sorted.Length / 2]:0.00} s ({sorted[0]:0.00} to {sorted[^1]:0.00})");
    }
}
