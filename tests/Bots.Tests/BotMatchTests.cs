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
            BotMatch.Play(mode, seed * 1000, Target, BotFamily.Named(first).Create(mode), BotFamily.Named(second).Create(mode));
    }

    [Theory]
    [MemberData(nameof(Pairs))]
    public void The_same_seed_gives_the_same_match(string first, string second, GameMode mode)
    {
        if (first == "dummy" || second == "dummy")
            return;

        BotMatchResult Play() => BotMatch.Play(mode, 7, Target, BotFamily.Named(first).Create(mode), BotFamily.Named(second).Create(mode));

        Assert.Equal(Play(), Play());
    }

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void The_rule_bot_clearly_beats_the_dummy(GameMode mode)
    {
        var (rule, dummy) = (BotFamily.Named("rule"), BotFamily.Named("dummy"));
        var wins = Enumerable.Range(0, 50).Count(seed =>
            BotMatch.Play(mode, seed * 1000, Target, rule.Create(mode), dummy.Create(mode)).Winner == 0);

        Assert.InRange(wins, 35, 50);
    }
}
