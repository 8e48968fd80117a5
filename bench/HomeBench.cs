using System.Diagnostics;
using Harbinet.Tools;

namespace Harbinet.Bench;

/// <summary>The longest frame, drawing included, on the way from the home to each of its neighbours and back.</summary>
[Bench("home")]
static class HomeBench
{
    const int Rounds = 7;

    public static void Run(string[] args)
    {
        using var rig = new GameRig(new() { Size = (1600, 900) });
        using var drawing = new DrawingComparison(1600, 900);
        // The player looks at the home for a few seconds first.
        for (var looking = Stopwatch.StartNew(); looking.Elapsed.TotalSeconds < 4;)
            drawing.Frame();
        Console.WriteLine($"{"longest frame, ms",-20}{"first visit",12}{"there",8}{"back",8}   (medians of {Rounds - 1} later visits)");
        foreach (var scene in (string[])["ChooseTablePanel", "StoreV3Panel", "MyProfile2Panel", "SettingsPanel", "DuelsPanel"])
        {
            var rounds = Enumerable.Range(0, Rounds).Select(_ => (There: Go(drawing, scene), Back: Go(drawing, "HomePanel"))).ToArray();
            Console.WriteLine($"{scene,-20}{rounds[0].There,12:0}{rounds[1..].Median(static round => round.There),8:0}"
                + $"{rounds[1..].Median(static round => round.Back),8:0}");
        }
    }

    static double Go(DrawingComparison drawing, string scene)
    {
        global::Zivazo.ServiceLocator.NavigationSystem.EnqueueNavigation(scene);
        var longest = 0.0;
        for (var frame = 0; frame < 90; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            drawing.Frame();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        return longest;
    }
}
