using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using static Harbinet.Zivazo.Core.Rules.ContractVerdict;

namespace Harbinet.Tests;

/// <summary>Deals worked out by hand. Hearts are trump unless one says otherwise.</summary>
public class SettlementTests
{
    const string Cards70 = "JH 9H 10H AH AD JD JS";
    const string Cards71 = "JH 9H 10H AH AD QS JS";
    const string Cards72 = "JH 9H 10H AH AD KS JS";
    const string Cards81 = "JH 9H 10H AH AD 10D QS JS";
    const string Cards90 = "JH 9H 10H AH AD 10D 10C KS";
    const string Cards97 = "JH 9H 10H AH AD 10D 10C QS KS JS JD";
    const string AllTrump88 = "JH JD JC JS 9H 9D AH AD";
    const string NoTrump76 = "AH AD AC AS";
    const string All = "7H 8H 9H 10H JH QH KH AH 7D 8D 9D 10D JD QD KD AD 7C 8C 9C 10C JC QC KC AC 7S 8S 9S 10S JS QS KS AS";

    // Who won each trick, counted from the taker.
    const string WithLast = "01010100";
    const string WithoutLast = "01010101";

    /// <param name="Bid">As it is stored, so 81 for 80; 0 in the classic mode.</param>
    /// <param name="Cards">What the takers won.</param>
    sealed record Played(int Bid, string Cards, string Tricks)
    {
        public string Trump { get; init; } = "Hearts";
        public int Factor { get; init; } = 1;
        public (int Takers, int Others) Pairs { get; init; }
        public (string Takers, string Others) Declared { get; init; } = ("", "");
    }

    // Scores are cards, declarations, pairs, last trick, capot, contract: the takers', then the others'.
    static readonly Dictionary<string, (Played Deal, ContractVerdict Verdict, int[] Takers, int[] Others)> Worked = new()
    {
        ["classic, ahead by two"] = (new(0, Cards72, WithLast), Made, [72, 0, 0, 10, 0, 0], [80, 0, 0, 0, 0, 0]),
        ["classic, a tie"] = (new(0, Cards81, WithoutLast), NotAhead, [0, 0, 0, 0, 0, 0], [152, 0, 0, 10, 0, 0]),
        ["classic, saved by the pair"] =
            (new(0, Cards72, WithoutLast) { Pairs = (1, 0) }, Made, [72, 0, 20, 0, 0, 0], [80, 0, 0, 10, 0, 0]),
        ["classic, beaten by the pair"] =
            (new(0, Cards90, WithoutLast) { Pairs = (0, 1) }, NotAhead, [0, 0, 0, 0, 0, 0], [152, 0, 20, 10, 0, 0]),
        ["classic, every trick alone"] = (new(0, All, "00000000"), Made, [152, 0, 0, 0, 100, 0], [0, 0, 0, 0, 0, 0]),
        ["80 made with 82"] = (new(81, Cards72, WithLast), Made, [72, 0, 0, 10, 0, 80], [80, 0, 0, 0, 0, 0]),
        ["80 lost with 80, which is no missed bid"] =
            (new(81, Cards70, WithLast), TooFewInCards, [0, 0, 0, 0, 0, 0], [152, 0, 0, 10, 0, 80]),
        ["80 lost with 81"] = (new(81, Cards71, WithLast), TooFewInCards, [0, 0, 0, 0, 0, 0], [152, 0, 0, 10, 0, 80]),
        ["the pair is kept, but is no card"] =
            (new(81, Cards81, WithoutLast) { Pairs = (1, 0) }, TooFewInCards, [0, 0, 20, 0, 0, 0], [152, 0, 0, 10, 0, 80]),
        ["100 made exactly"] = (new(100, Cards90, WithLast), Made, [90, 0, 0, 10, 0, 100], [62, 0, 0, 0, 0, 0]),
        ["110 lost with 107"] = (new(110, Cards97, WithLast), BidMissed, [0, 0, 0, 0, 0, 0], [152, 0, 0, 10, 0, 110]),
        ["110 made exactly with a sequence"] =
            (new(110, Cards90, WithoutLast) { Declared = ("7S 8S 9S", "") }, Made, [90, 20, 0, 0, 0, 110], [62, 0, 0, 10, 0, 0]),
        ["failed takers hand over their declarations"] =
            (new(160, Cards90, WithLast) { Declared = ("7S 8S 9S 10S", "7D 8D 9D") },
                BidMissed, [0, 0, 0, 0, 0, 0], [152, 50, 0, 10, 0, 160]),
        ["the bid is reached, but the others declare more"] =
            (new(90, Cards90, WithLast) { Declared = ("7S 8S 9S", "7D 8D 9D 10D") }, NotAhead, [0, 0, 0, 0, 0, 0], [152, 50, 0, 10, 0, 90]),
        ["coinched and made"] = (new(81, Cards97, WithLast) { Factor = 2 }, Made, [97, 0, 0, 10, 0, 160], [55, 0, 0, 0, 0, 0]),
        ["surcoinched and lost"] = (new(120, Cards97, WithLast) { Factor = 4 }, BidMissed, [0, 0, 0, 0, 0, 0], [152, 0, 0, 10, 0, 480]),
        ["every pair counts in all trump"] =
            (new(120, AllTrump88, WithoutLast) { Trump = "AllTrump", Pairs = (2, 1) }, Made, [88, 0, 40, 0, 0, 120], [72, 0, 20, 10, 0, 0]),
        ["lost in all trump, the cards give 152"] =
            (new(120, AllTrump88, WithLast) { Trump = "AllTrump" }, BidMissed, [0, 0, 0, 0, 0, 0], [152, 0, 0, 10, 0, 120]),
        ["four aces in no trump"] = (new(81, NoTrump76, WithLast) { Trump = "NoTrump" }, Made, [76, 0, 0, 10, 0, 80], [76, 0, 0, 0, 0, 0]),
        ["capot bid and made"] = (new(250, All, "02020202") { Factor = 4 }, Made, [152, 0, 0, 0, 100, 1000], [0, 0, 0, 0, 0, 0]),
        ["capot bid, an empty trick lost"] =
            (new(250, All, "02010202") { Declared = ("JH JD JC JS", "") }, CapotMissed, [0, 0, 0, 0, 0, 0], [152, 200, 0, 10, 0, 250]),
        ["a capot scores the others' declarations too"] =
            (new(90, All, "02020202") { Declared = ("", "7D 8D 9D") }, Made, [152, 20, 0, 0, 100, 90], [0, 20, 0, 0, 0, 0]),
        ["general bid, only a capot made"] = (new(500, All, "02020202"), GeneralMissed, [0, 0, 0, 0, 0, 0], [152, 0, 0, 0, 0, 500]),
        ["general bid and made"] = (new(500, All, "00000000"), Made, [152, 0, 0, 0, 350, 500], [0, 0, 0, 0, 0, 0]),
        ["a general that nobody bid"] = (new(81, All, "00000000"), Made, [152, 0, 0, 0, 350, 80], [0, 0, 0, 0, 0, 0]),
        ["the others make a capot"] = (new(81, "", "13131313"), BidMissed, [0, 0, 0, 0, 0, 0], [152, 0, 0, 0, 100, 80]),
    };

    public static TheoryData<string> Names => [.. Worked.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void ADealIsSettledAlikeWhoeverTakes(string name)
    {
        var (deal, verdict, takers, others) = Worked[name];
        for (var taker = 0; taker < 4; taker++)
        {
            var state = Finished(deal, taker);
            var calculator = ScoreCalculatorFactory.GetScoreCalculator(state.gameMode);
            var score = calculator.CalculateFinalScore(state);
            Assert.Equal(verdict, calculator.JudgeContract(state));
            Assert.Equal(takers, Parts(score, taker % 2));
            Assert.Equal(others, Parts(score, 1 - taker % 2));
        }
    }

    [Fact]
    public void AsPlayedALostContractMovesOnlyItsOwnPoints()
    {
        var score = new ScoreCalculatorCoinche()
            .CalculatePreFinalScore(Finished(Worked["the pair is kept, but is no card"].Deal, taker: 0));
        Assert.Equal([81, 0, 20, 0, 0, 0], Parts(score, 0));
        Assert.Equal([71, 0, 0, 10, 0, 80], Parts(score, 1));
    }

    static GameState Finished(Played deal, int taker)
    {
        var game = Deal.New(deal.Bid == 0 ? GameMode.Zivazo : GameMode.Coinche);
        var (state, other, won) = (game.GameState, (taker + 1) % 4, Deal.Ids(deal.Cards));
        var contract = state.contract = Deal.Contract(deal.Trump);
        contract.Subscriber = taker;
        contract.TargetScore = deal.Bid;
        contract.Double = deal.Factor == 2;
        contract.ReDouble = deal.Factor == 4;
        Side(taker, won, deal.Pairs.Takers, deal.Declared.Takers);
        Side(other, [.. Enumerable.Range(0, 32).Except(won)], deal.Pairs.Others, deal.Declared.Others);
        state.gameTricks.AddRange(deal.Tricks.Select(seat => new Trick { winnerPlayerId = (seat - '0' + taker) % 4 }));
        state.lastTrickTeamid = state.gameTricks[^1].winnerPlayerId % 2;
        return state;

        void Side(int seat, int[] cards, int pairs, string declared)
        {
            state.players[seat].collectedCards.AddCards(cards);
            (state.teams[seat % 2].gotRezivazo, state.teams[seat % 2].countRezivazo) = (pairs > 0, pairs);
            if (declared != "")
                game.Process(new MakeDeclaration
                {
                    declarations = new DeclarationManager().GetPossibleDeclarations(Deal.Cards(declared), seat, false)
                });
        }
    }

    static int[] Parts(GameFinalScore score, int team) =>
    [
        score.cardsScore[team], score.declarationsScore[team], score.rezivazoScore[team],
        score.dixDeDerScore[team], score.capotScore[team], score.contractScore[team],
    ];
}
