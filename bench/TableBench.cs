using System.Diagnostics;
using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.DataModel;
using ZivazoV2;

namespace Harbinet.Bench;

/// <summary>The busiest moment at the card table: all 32 cards in the air.</summary>
[Bench("table")]
static class TableBench
{
    public static void Run(string[] args)
    {
        var (width, height) = args is [var w, var h] ? (int.Parse(w), int.Parse(h)) : (1080, 1920);
        using var stage = new HeadlessStage(width, height);
        BareServices.Run();
        SceneManager.Load("UIGame");
        var cards = SceneManager.FindComponent<TableView>()!.Cards;
        using var drawing = new DrawingComparison(width, height);
        for (var deal = 0; deal < 12; deal++)
        {
            cards.ResetCards(setActive: true);
            foreach (var player in (PlayerID[])[PlayerID.Bottom, PlayerID.Left, PlayerID.Top, PlayerID.Right])
                cards.Deal(player, [.. Enumerable.Range((int)player * 8, 8)]);
            for (var frame = 0; frame < 30; frame++)
            {
                // The first deals bring the pictures in.
                if (deal < 3)
                    drawing.Frame();
                else
                    drawing.Measure();
            }

            if (deal < 3)
                Thread.Sleep(200);
        }

        drawing.Report("32 cards dealt");
    }
}

/// <summary>Memory after many matches beside memory after a few, all played at the real table.</summary>
[Bench("memory")]
static class MatchesBench
{
    public static void Run(string[] args)
    {
        var count = args is [var text] ? int.Parse(text) : 50;
        using var stage = new HeadlessStage(540, 960);
        BareServices.Run();
        SceneManager.Load("UIGame");
        var person = new TablePerson(1) { LongestThought = 0.5 };
        BareMatch.Begin(GameMode.Zivazo, 501, 1);
        var watch = Stopwatch.StartNew();
        for (var match = 1; match <= count; match++)
        {
            while (SceneManager.FindComponent<NewEndMatchPanelManager>() is not { IsOpen: true })
            {
                person.Act();
                World.Run(0.1, 0.1);
            }

            World.Run(8, 0.1);
            person.PressNamed("rematch");
            World.Run(1, 0.1);
            if (match == 5 || match == count)
                Console.WriteLine(
                    $"after {match} matches: {GC.GetTotalMemory(forceFullCollection: true) / 1024.0 / 1024:0.0} MB managed, "
                    + $"{watch.Elapsed.TotalSeconds:0.0} s");
        }
    }
}
