using System.Diagnostics;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Tools;

namespace Harbinet.Bench;

/// <summary>What each step of the start-up takes against a server in this process, and what twenty restarts leave in memory.</summary>
[Bench("startup")]
static class StartupBench
{
    public static void Run(string[] args)
    {
        using var rig = new GameRig(new() { Start = false });
        var first = Measure(rig, () => rig.Launch(wait: false));
        var second = Measure(rig, () => rig.Relaunch(wait: false));
        Console.WriteLine($"{"ms",-44}{"first start",12}{"second",10}");
        foreach (var (step, time) in first)
            Console.WriteLine($"{step,-44}{time,12:0.0}{second[step],10:0.0}");

        for (var restart = 1; restart <= 20; restart++)
        {
            rig.Restart();
            rig.Picture();
            rig.Logged.Clear();
            if (restart is 2 or 20)
                Console.WriteLine(
                    $"after restart {restart}: {GC.GetTotalMemory(forceFullCollection: true) / 1e6:0.0} MB of objects, {rig.Errors.Count} errors");
        }
    }

    static Dictionary<string, double> Measure(GameRig rig, Action launch)
    {
        var watch = Stopwatch.StartNew();
        launch();
        rig.RunUntil(static () => SceneManager.FindComponent<StartLoadingOperation>() is { Run.Count: > 0 });
        var steps = SceneManager.FindComponent<StartLoadingOperation>()!.Run;
        rig.RunUntil(() => rig.IsLoaded);
        var times = steps.ToDictionary(static step => step.Name, static step => step.Duration.TotalMilliseconds);
        times["all"] = watch.Elapsed.TotalMilliseconds;
        return times;
    }
}
