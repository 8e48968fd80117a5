using Harbinet.Zivazo.Bots;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tests;

public class BotMatchTests
{
    public static TheoryData<string, GameMode> Families
    {
        get
        {
            var families = new TheoryData<string, GameMode>();
            foreach (var family in BotFamily.All)
                foreach (var mode in Enum.GetValues<GameMode>())
                    families.Add(family.Name, mode);
            return families;
        }
    }

    /// <summary>A match ends with an error as soon as a bot gives no move or one that the rules refuse.</summary>
    [Theory]
    [MemberData(nameof(Families))]
    public void WholeMatchesAgainstEveryFamilyRunWithoutARefusedMove(string name, GameMode mode)
    {
        foreach (var other in BotFamily.All)
        {
            for (var seed = 0; seed < 5; seed++)
                Play(name, other.Name, mode, seed * 1000);
        }
    }

    [Theory]
    [MemberData(nameof(Families))]
    public void OnlyTheDummyPlaysASeedDifferentlyEachTime(string name, GameMode mode)
    {
        // Two matches at random might end alike; ten can't.
        var isRandom = name == "dummy";
        var results = Enumerable.Range(0, isRandom ? 10 : 2).Select(_ => Play(name, "rule", mode, 7));
        Assert.Equal(isRandom, results.Distinct().Count() > 1);
    }

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void TheRuleBotClearlyBeatsTheDummy(GameMode mode)
    {
        var wins = Enumerable.Range(0, 50).Count(seed => Play("rule", "dummy", mode, seed * 1000).Winner == 0);

        Assert.InRange(wins, 40, 50);
    }

    /// <summary>Nobody likes to pass for minutes; nor a partner who takes on nothing.</summary>
    [Fact]
    public void AtAClassicTableOneDealInEightIsThrownInAndOneTakerInSixFails()
    {
        var matches = Enumerable.Range(0, 300).Select(seed => Play("table", "table", GameMode.Zivazo, seed * 1000)).ToArray();
        var (deals, thrownIn) = (matches.Sum(match => match.Deals), matches.Sum(match => match.ThrownIn));

        Assert.InRange(thrownIn / (double)deals, 0.05, 1 / 8.0);
        Assert.InRange(matches.Sum(match => match.Failed) / (double)(deals - thrownIn), 0.05, 1 / 6.0);
    }

    static BotMatchResult Play(string first, string second, GameMode mode, int seed) =>
        BotMatch.Play(mode, seed, 501, () => BotFamily.Named(first).Create(mode), () => BotFamily.Named(second).Create(mode));
}
