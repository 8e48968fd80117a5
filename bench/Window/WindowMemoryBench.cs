using System.Collections;
using System.Diagnostics;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Tools.RandomPlay;
using ZivazoV2;
using static Harbinet.Bench.WindowScript;

namespace Harbinet.Bench;

/// <summary>
/// `window-memory [minutes]`: a new player clicks through the real window at random, plays matches and pulls at its corner,
/// with the home server in a process of its own. It tells the game's memory each minute, and fails when that was ever too much.
/// </summary>
[Bench("window-memory")]
static class WindowMemoryBench
{
    const long MostMegabytes = 450;

    static readonly Random Chance = new(1);
    static readonly TablePerson Person = new(1) { LongestThought = 0.3 };
    static readonly HashSet<string> Seen = [];
    static int matches;

    static bool IsAtTheTable => SceneManager.Find("UIGame") is not null;

    static bool ShowsAResult => SceneManager.FindComponent<NewEndMatchPanelManager>() is { IsOpen: true };

    public static void Run(string[] args) =>
        Play(GameStart.Run, Stay(args is [var minutes] ? int.Parse(minutes) : 40), hasOwnServer: false);

    static IEnumerator Stay(int minutes)
    {
        Resize(1920, 1080);
        var watch = Stopwatch.StartNew();
        for (var minute = 1; minute <= minutes; minute++)
        {
            while (watch.Elapsed.TotalMinutes < minute)
            {
                Seen.Add(SceneManager.ActiveScene.Name);
                yield return DoSomething();
            }

            Console.WriteLine(
                $"{minute,3} min: {Environment.WorkingSet >> 20} MB ({GC.GetGCMemoryInfo().TotalCommittedBytes >> 20} managed), "
                + $"at most {Peak()}; {matches} matches, {Seen.Count} scenes, now {SceneManager.ActiveScene.Name} at {Screen.Width} x {Screen.Height}");
        }

        Environment.ExitCode = Peak() < MostMegabytes ? 0 : 1;
    }

    static long Peak() => Process.GetCurrentProcess().PeakWorkingSet64 >> 20;

    static IEnumerator DoSomething() => Chance.Next(100) switch
    {
        < 2 => DragCorner(Chance.Next(400, 1920), Chance.Next(500, 1080), steps: 10),
        < 6 => DragCorner(1920, 1080, steps: 10),
        _ when IsAtTheTable && !ShowsAResult => PlayCards(),
        < 8 => HeadForATable(),
        < 25 => After(GoBack),
        _ => After(ClickSomething),
    };

    static IEnumerator PlayCards()
    {
        yield return Wait(2, () => { if (!ShowsAResult) Person.Act(); });
        if (!ShowsAResult)
            yield break;
        matches++;
        yield return Wait(8);
        Click("lobby");
        yield return Wait(2);
    }

    /// <summary>The buttons that lead there are all called alike.</summary>
    static IEnumerator HeadForATable()
    {
        for (var tries = 0;
            tries < 6 && SceneManager.ActiveScene.Name is not ("WaitingRoomPanel" or "MatchScene") && !IsAtTheTable; tries++)
        {
            if (!Click("play"))
                GoBack();
            yield return Wait(1.5);
        }

        if (SceneManager.ActiveScene.Name == "WaitingRoomPanel")
            yield return Wait(20);
    }

    static void ClickSomething()
    {
        if (Reach.Pressables().FindAll(static target => target.Name != "quit") is { Count: > 0 } targets)
            targets[Chance.Next(targets.Count)].Click();
    }

    static IEnumerator After(Action act)
    {
        act();
        return Wait(0.3 + Chance.NextDouble());
    }
}
