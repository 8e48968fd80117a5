using System.Collections;
using System.Diagnostics;
using System.Text.Json.Nodes;
using Harbinet.Desktop;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Tools;
using Zivazo;
using ZivazoV2;
using static SDL.SDL3;

namespace Harbinet.Bench;

/// <summary>
/// What waiting costs in the real window at 1920 x 1080: the process's share of one core on the home, at the table and after
/// a victory, and its memory after resizing and three matches, or as many as it is told. It needs a display that
/// large; the server runs in the same process.
/// </summary>
[Bench("window")]
static class WindowBench
{
    const string Table = "ZIVAZO_1";

    public static void Run(string[] args)
    {
        var folder = Directory.CreateTempSubdirectory("zivazo-bench-");
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", folder.FullName);
        using var rig = new GameRig(new() { Start = false, Coins = 50_000, Server = OneDealMatches });
        Environment.ExitCode = GameProgram.Run(["--profile", "bench"], _ =>
        {
            Preferences.SetString(Store.OfferTool.Display.AssetBundleSpecialOfferAuthority.LastTimeShownKey, $"{rig.Server.Now:O}");
            rig.Launch(wait: false);
            var visit = new Stack<IEnumerator>([Visit(rig, matches: args is [var count] ? int.Parse(count) : 3)]);
            World.FrameEnded += () => Advance(visit);
        }, wakesServer: false);
        folder.Delete(recursive: true);
    }

    static void OneDealMatches(Robots.LocalServer server) => server.Catalogue.Edit("tables", static file =>
    {
        var table = file["tables"]!.AsArray().First(static table => (string?)table!["shortCode"] == Table)!;
        table["targetScore"] = 50;
        // Nor is a video offered on the way to it.
        table["tags"] = new JsonArray("HideInterstitials", "HideBanner");
    });

    static IEnumerator Visit(GameRig rig, int matches)
    {
        Resize(1920, 1080);
        yield return Until(() => rig.IsLoaded);
        yield return Wait(10);
        yield return Measure("home", 8);
        for (var step = 0; step <= 40; step++)
        {
            Resize(720 + step * 30, 1080 - Math.Min(step, 40 - step) * 20);
            yield return Wait(0.1);
        }

        var person = new TablePerson(1) { LongestThought = 0.3 };
        for (var (match, hasWon) = (1, false); match <= matches || !hasWon; match++)
        {
            yield return SitDown();
            yield return Until(static () => SceneManager.FindComponent<HandView>() is { IsAsking: true }, person.Act);
            if (match == 1)
            {
                yield return Wait(3);
                yield return Measure("waiting for the player's card", 6);
            }

            yield return Until(static () => SceneManager.FindComponent<NewEndMatchPanelManager>() is { IsOpen: true }, person.Act);
            if (!hasWon && SceneManager.FindObject("cheer") is not null)
            {
                hasWon = true;
                yield return Measure("victory, the first 3 s", 3);
                yield return Measure("victory, the next 4 s", 4);
                yield return Measure("victory, the next 4 s", 4);
            }

            yield return Until(() => person.PressNamed("lobby"));
            yield return Until(() => rig.Scene != MatchSceneController.SceneName);
            yield return Wait(2);
            Report($"after match {match}");
        }

        Console.WriteLine($"at most {Process.GetCurrentProcess().PeakWorkingSet64 >> 20} MB");
        Application.Quit();
    }

    static IEnumerator SitDown()
    {
        SettingsController.ZivazoGameMode.Value = true;
        ServiceLocator.NavigationSystem.EnqueueNavigation("ChooseTablePanel", new ChooseTableSceneContext(Table));
        yield return Wait(4);
        yield return Measure("choosing a table", 4);
        SceneManager.FindObject(Table)!.GetComponent<ChooseTableButtonController>()!.OnButtonClicked();
    }

    static IEnumerator Measure(string what, double seconds)
    {
        var (start, used, frame) = (Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime, Time.FrameCount);
        yield return Wait(seconds);
        var passed = Stopwatch.GetElapsedTime(start);
        Report($"{what}: {(Environment.CpuUsage.TotalTime - used) / passed:0%} of a core, {(Time.FrameCount - frame) / passed.TotalSeconds:0} frames a second");
    }

    static void Report(string what) => Console.WriteLine($"{what}, {Environment.WorkingSet >> 20} MB ({GC.GetGCMemoryInfo().TotalCommittedBytes >> 20} managed)");

    static IEnumerator Wait(double seconds)
    {
        var end = Time.RealtimeSinceStartup + seconds;
        return Until(() => Time.RealtimeSinceStartup >= end);
    }

    static IEnumerator Until(Func<bool> done, Action? meanwhile = null)
    {
        while (!done())
        {
            meanwhile?.Invoke();
            yield return null;
        }
    }

    /// <summary>The game drops all routines when it starts, so the visit is stepped from outside.</summary>
    static void Advance(Stack<IEnumerator> visit)
    {
        if (!visit.TryPeek(out var step))
            return;
        if (!step.MoveNext())
            visit.Pop();
        else if (step.Current is IEnumerator inner)
            visit.Push(inner);
    }

    static unsafe void Resize(int width, int height)
    {
        using var windows = SDL_GetWindows();
        SDL_SetWindowPosition(windows![0], 0, 0);
        SDL_SetWindowSize(windows[0], width, height);
    }
}
