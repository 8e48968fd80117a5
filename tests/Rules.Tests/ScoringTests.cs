using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

public class ScoringTests
{
    [Theory]
    [InlineData("Hearts", "AS 7H KS 10S", 1)]
    [InlineData("Hearts", "KS AS 10S 9S", 1)]
    [InlineData("Hearts", "7S AD 8D AC", 0)]
    [InlineData("AllTrump", "9C JD AC 10C", 0)]
    [InlineData("AllTrump", "9C JD AC JC", 3)]
    [InlineData("NoTrump", "9C JC AC AD", 2)]
    public void TheTrickGoesTo(string trump, string table, int winner)
    {
        var trick = new Trick { Discards = [.. Deal.Cards(table).Select((card, seat) => new Discard(seat, card))] };
        Assert.Equal(winner, new ScoreCalculatorCoinche().CalculateWinnerID(trick, Deal.Contract(trump)));
    }

    [Theory]
    [InlineData("Hearts", "JH JD JC JS", 200)]
    [InlineData("NoTrump", "JH JD JC JS", 100)]
    [InlineData("NoTrump", "AH AD AC AS", 200)]
    [InlineData("NoTrump", "9H 9D 9C 9S", 0)]
    [InlineData("AllTrump", "9H 9D 9C 9S", 150)]
    public void FourOfAKindScoresByTheContractAndNotByItsType(string trump, string cards, int points)
    {
        var state = new GameState { contract = Deal.Contract(trump) };
        Assert.Equal(
            points, new ScoreCalculatorCoinche().GetDeclarationScore(state, new(Deal.Cards(cards), DeclarationType.FourOfAKind, 0)));
    }

    [Theory]
    [InlineData(1002, 990, 0, MatchResult.Won)]
    [InlineData(990, 1002, 1, MatchResult.Lost)]
    [InlineData(1001, 1001, -1, MatchResult.Draw)]
    [InlineData(990, 1001, 1, MatchResult.Lost)]
    [InlineData(500, 480, null, MatchResult.Unfinished)]
    public void TheMatchEndsAtItsTarget(int team0, int team1, int? winner, MatchResult resultOfTeam0)
    {
        var match = new MatchState(1001) { scores = [new() { cardsScore = [team0 - 100, team1] }, new() { cardsScore = [100, 0] }] };
        Assert.Equal(winner is not null, new ScoreCalculatorZivazo().CalculateEndMatch(match, out var found));
        Assert.Equal(winner ?? -1, found);
        Assert.Equal(resultOfTeam0, match.GetMatchResult(0));
    }
}
