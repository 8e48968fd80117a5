using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Match;

public class WholeMatchTests
{
    public static TheoryData<GameMode, int, string> People()
    {
        var people = new TheoryData<GameMode, int, string>();
        foreach (var mode in Enum.GetValues<GameMode>())
        {
            people.Add(mode, 1, "ordinary");
            people.Add(mode, 2, "ordinary");
            people.Add(mode, 3, "clicks twice");
            people.Add(mode, 4, "away");
            people.Add(mode, 5, "hesitates at the last second");
            people.Add(mode, 6, "at once");
        }

        return people;
    }

    [Theory]
    [MemberData(nameof(People))]
    public void EveryMatchEndsWithTheScoreOfTheRules(GameMode mode, int seed, string person)
    {
        using var match = new PlayedMatch(mode, seed, table =>
        {
            table.ClicksTwice = person == "clicks twice";
            table.ThinkTime = person switch
            {
                "away" => null,
                "hesitates at the last second" => random => 14.8 + random.NextDouble() * 0.4,
                "at once" => _ => 0,
                _ => table.ThinkTime,
            };
        }, times => times.contractTurn = times.firstTurn = times.normalTurn = 15);

        match.RunUntil(() => match.IsOver);

        var expected = match.Replay();
        Assert.Equal(expected.GetPrintableScores(), match.Match.MatchState.GetPrintableScores());
        Assert.Equal(expected.GetTotalScore(0), match.Table.EndMatchArgs!.team0score);
        Assert.Equal(expected.GetTotalScore(1), match.Table.EndMatchArgs.team1score);
        Assert.Equal(expected.GetMatchResult(0) == MatchResult.Won, match.Table.EndMatchArgs.win);
        Assert.Empty(match.Errors);
    }
}
