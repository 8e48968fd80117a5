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

    // Team 0 takes for 80 in Hearts unless the bid says otherwise. Every test gives its cards and tricks, and the
    // scores of the two teams as cards + declarations + rezivazo + last trick + capot + contract.
    static GameFinalScore Score(GameMode mode, Action<Contract> bid, string cards, string tricks, Action<GameState>? also = null, bool asPlayed = false)
    {
        var state = Deal.New(mode).GameState;
        state.contract = Deal.Contract("Hearts");
        bid(state.contract);
        var won = Deal.Ids(cards);
        state.players[0].collectedCards.AddCards(won);
        state.players[1].collectedCards.AddCards([.. Enumerable.Range(0, 32).Except(won)]);
        state.gameTricks.AddRange(tricks.Select(seat => new Trick { winnerPlayerId = seat - '0' }));
        state.lastTrickTeamid = (tricks[^1] - '0') % 2;
        also?.Invoke(state);
        var calculator = ScoreCalculatorFactory.GetScoreCalculator(mode);
        return asPlayed ? calculator.CalculatePreFinalScore(state) : calculator.CalculateFinalScore(state);
    }

    static void AssertScore(GameFinalScore score, int[] team0, int[] team1)
    {
        Assert.Equal(team0, Parts(score, 0));
        Assert.Equal(team1, Parts(score, 1));
    }

    static int[] Parts(GameFinalScore score, int team) =>
    [
        score.cardsScore[team], score.declarationsScore[team], score.rezivazoScore[team],
        score.dixDeDerScore[team], score.capotScore[team], score.contractScore[team],
    ];

    const string Cards97 = "JH 9H 10H AH AD 10D 10C QS KS JS JD";
    const string Cards81 = "JH 9H 10H AH AD 10D QS JS";
    const string AllCards = "7H 8H 9H 10H JH QH KH AH 7D 8D 9D 10D JD QD KD AD 7C 8C 9C 10C JC QC KC AC 7S 8S 9S 10S JS QS KS AS";

    [Fact]
    public void ACoinchedContractThatIsMadeCountsTwice() => AssertScore(
        Score(GameMode.Coinche, bid => bid.Double = true, Cards97, "01010100"),
        [97, 0, 0, 10, 0, 160], [55, 0, 0, 0, 0, 0]);

    [Fact]
    public void TheTakersNeedMoreThanHalfOfThePointsAndKeepOnlyTheirPairOtherwise()
    {
        static void HoldPair(GameState state) => state.teams[0].gotRezivazo = true;
        AssertScore(Score(GameMode.Coinche, _ => { }, Cards81, "01010101", HoldPair), [0, 0, 20, 0, 0, 0], [152, 0, 0, 10, 0, 80]);
        AssertScore(Score(GameMode.Coinche, _ => { }, Cards81, "01010101", HoldPair, asPlayed: true), [81, 0, 20, 0, 0, 0], [71, 0, 0, 10, 0, 80]);
    }

    [Theory]
    [InlineData(250, "02020202", true, 100)]
    [InlineData(500, "02020202", false, 0)]
    [InlineData(500, "00000000", true, 350)]
    [InlineData(81, "00000000", true, 350)]
    public void ABidOfAllTricksNeedsThemAll(int value, string tricks, bool isMade, int bonus)
    {
        var score = Score(GameMode.Coinche, bid => (bid.TargetScore, bid.ReDouble) = (value, true), AllCards, tricks);
        var contract = (value == 81 ? 80 : value) * 4;
        AssertScore(score, isMade ? [152, 0, 0, 0, bonus, contract] : new int[6], isMade ? new int[6] : [152, 0, 0, 0, 0, contract]);
    }

    [Fact]
    public void AClassicContractFailsOnATie() => AssertScore(
        Score(GameMode.Zivazo, bid => bid.TargetScore = 0, Cards81, "01010101"),
        [0, 0, 0, 0, 0, 0], [152, 0, 0, 10, 0, 0]);

    [Fact]
    public void ScoresFollowTheTeamsWhoeverTakes() => AssertScore(
        Score(GameMode.Coinche, bid => bid.Subscriber = 3, Cards81, "01010101"),
        [152, 0, 0, 10, 0, 80], [0, 0, 0, 0, 0, 0]);

    [Theory]
    [InlineData("Hearts", "JH JD JC JS", 200)]
    [InlineData("NoTrump", "JH JD JC JS", 100)]
    [InlineData("NoTrump", "AH AD AC AS", 200)]
    [InlineData("NoTrump", "9H 9D 9C 9S", 0)]
    [InlineData("AllTrump", "9H 9D 9C 9S", 150)]
    public void FourOfAKindScoresByTheContractAndNotByItsType(string trump, string cards, int points)
    {
        var state = new GameState { contract = Deal.Contract(trump) };
        Assert.Equal(points, new ScoreCalculatorCoinche().GetDeclarationScore(state, new(Deal.Cards(cards), DeclarationType.FourOfAKind, 0)));
    }

    [Theory]
    [InlineData(1002, 990, 0, MatchResult.Won)]
    [InlineData(990, 1002, 1, MatchResult.Lost)]
    [InlineData(1001, 1001, -1, MatchResult.Draw)]
    [InlineData(500, 480, null, MatchResult.Unfinished)]
    public void TheMatchEndsAtItsTarget(int team0, int team1, int? winner, MatchResult resultOfTeam0)
    {
        var match = new MatchState(1001) { scores = [new() { cardsScore = [team0 - 100, team1] }, new() { cardsScore = [100, 0] }] };
        Assert.Equal(winner is not null, new ScoreCalculatorZivazo().CalculateEndMatch(match, out var found));
        Assert.Equal(winner ?? -1, found);
        Assert.Equal(resultOfTeam0, match.GetMatchResult(0));
    }
}
