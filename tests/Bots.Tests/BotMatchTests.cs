using Harbinet.Zivazo.Bots;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tests;

public class BotMatchTests
{
    const int Target = 501;

    public static TheoryData<string, string, GameMode> Pairs
    {
        get
        {
            var pairs = new TheoryData<string, string, GameMode>();
            foreach (var first in BotFamily.All)
            foreach (var second in BotFamily.All)
            foreach (var mode in Enum.GetValues<GameMode>())
                pairs.Add(first.Name, second.Name, mode);
            return pairs;
        }
    }

    /// <summary>A match ends with an error as soon as a bot gives no move or one that the rules refuse.</summary>
    [Theory]
    [MemberData(nameof(Pairs))]
    public void Whole_matches_run_without_a_refused_move(string first, string second, GameMode mode)
    {
        for (var seed = 0; seed < 5; seed++)
            Play(first, second, mode, seed * 1000);
    }

    [Theory]
    [MemberData(nameof(Pairs))]
    public void The_same_seed_gives_the_same_match(string first, string second, GameMode mode)
    {
        if (first == "dummy" || second == "dummy")
            return;

        Assert.Equal(Play(first, second, mode, 7), Play(first, second, mode, 7));
    }

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void The_rule_bot_clearly_beats_the_dummy(GameMode mode)
    {
        var wins = Enumerable.Range(0, 50).Count(seed => Play("rule", "dummy", mode, seed * 1000).Winner == 0);

        Assert.InRange(wins, 40, 50);
    }

    static BotMatchResult Play(string first, string second, GameMode mode, int seed) =>
        BotMatch.Play(mode, seed, Target, () => BotFamily.Named(first).Create(mode), () => BotFamily.Named(second).Create(mode));
}
