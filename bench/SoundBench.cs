using System.Diagnostics;
using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Tools.Listening;
using Harbinet.Tools.Touring;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Bench;

/// <summary>
/// Plays legs of the tour through the real mixer into memory: `sound [leg …]`, without names two matches, a gift, a chest, the tickets and
/// the fireworks. Says what was loudest, and lists the sounds that were lost, cut off or begun twice. `all` hears the whole tour,
/// `effects` each sound by itself.
/// </summary>
[Bench("sound")]
static class SoundBench
{
    static readonly Leg[] Matches = [new WonMatch(), new LostMatch()];
    static readonly string[] Usual = ["WonMatch", "LostMatch", "WelcomeGift", "Chooser", "ScratchTickets", "RedOrBlack"];

    public static void Run(string[] args)
    {
        if (args is ["effects"])
        {
            foreach (var (effect, loudness) in Listener.Effects().OrderByDescending(static effect => effect.Loudness))
                Console.WriteLine($"{loudness,6:0.0} {effect}");
            return;
        }

        if (args.Length == 0)
        {
            var effects = Listener.Effects().ToDictionary();
            var louder = effects.Where(effect => effect.Value > effects[SoundId.matchWon])
                .Select(static effect => $"{effect.Key} ({effect.Value:0.0})");
            Console.WriteLine($"Louder than the victory's melody ({effects[SoundId.matchWon]:0.0} LUFS): {string.Join(", ", louder.DefaultIfEmpty("nothing"))}");
        }

        var all = Tour.Legs.Select(static leg => leg.Name);
        HashSet<SoundId> heard = [];
        foreach (var name in args.Length == 0 ? Usual : args is ["all"] ? Usual.Union(all) : args)
        {
            var watch = Stopwatch.StartNew();
            var report = Listener.Walk(Matches.Concat(Tour.Legs).Single(leg => leg.Name == name));
            Console.WriteLine($"[{watch.Elapsed.TotalSeconds:0} s] {report}");
            foreach (var fault in report.Faults)
                Console.WriteLine("    " + fault);
            heard.UnionWith(report.Heard);
        }

        if (args is ["all"])
            Console.WriteLine($"Never heard: {string.Join(", ", Enum.GetValues<SoundId>().Except(heard))}");
    }

    /// <summary>A whole match by somebody who never waits for long.</summary>
    abstract class WholeMatch(int seed) : Leg
    {
        public override RigOptions Start => new() { Seed = seed };

        public override void Walk(Tourist you, GameRig rig)
        {
            you.FindTable("ZIVAZO_1").Tap("ZIVAZO_1");
            rig.PlayUntil(static () => SceneManager.FindComponent<TableView>() is { Hand.IsAsking: true });
            you.Tap("menu").Tap("pause_music").Wait(1).Tap("pause_music").Wait(1).Back();
            rig.PlayToTheEnd(new(seed) { LongestThought = 0.4, IsSkilled = true });
            you.Wait(6).Tap("lobby").Reach("ChooseTableBundlePanel").Wait(3);
        }
    }

    sealed class WonMatch() : WholeMatch(2);

    sealed class LostMatch() : WholeMatch(1);
}
