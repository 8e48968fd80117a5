using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

public class RuleBotBiddingTests
{
    static BotSimpleAI RuleBot(GameMode mode) => new(ScoreCalculatorFactory.GetScoreCalculator(mode));

    [Theory]
    [InlineData("JS 9S AH 7H 8D", "7S", true)]
    [InlineData("JS 9S 10H 7H 8D", "QH", false)] // the turned-up suit counts, not the best one
    [InlineData("JS AH AD 7H 8C", "8S", true)]
    [InlineData("JS AH 9D 7H 8C", "8S", false)]
    [InlineData("JS 7S AH 9D 8C", "8S", true)]
    [InlineData("9S 7S QS 9D 8C", "8S", true)]
    [InlineData("7S 8S QS KS 7H", "10S", true)]
    [InlineData("7S 8S QS 9D 7H", "10S", false)]
    public void TakesTheTurnedUpSuitWhenTheHandIsStrongEnough(string hand, string turnedUp, bool takes)
    {
        var deal = new Deal(phase: GamePhase.FirstTurnForContractProposal).Hand(0, hand);

        var bid = deal.BidOf<ContractProposalZivazo>(RuleBot(GameMode.Zivazo), turnedUp: turnedUp);

        Assert.Equal((!takes, Deal.OneCard(turnedUp).Suit, Deal.OneCard(turnedUp).Id), (bid.isPassed, bid.Trump, bid.CardId));
    }

    [Theory]
    [InlineData("JD 9D JC 9C 7S", "AH", SuitType.Diamonds)] // clubs would do as well
    [InlineData("JS 9S 7D 8D 7C", "AH", SuitType.Spades)] // the refused ace still counts beside the trumps
    [InlineData("7D 8D 7C 8C 7S", "AH", null)]
    [InlineData("JH 9H 10H 7C 7S", "AH", null)]
    public void TakesTheFirstStrongOtherSuitInTheSecondTurn(string hand, string turnedUp, SuitType? taken)
    {
        var deal = new Deal(phase: GamePhase.SecondTurnForContractProposal).Hand(0, hand);

        var bid = deal.BidOf<ContractProposalZivazo>(RuleBot(GameMode.Zivazo), turnedUp: turnedUp);

        Assert.Equal((taken is null, taken ?? SuitType.Spades), (bid.isPassed, bid.Trump));
    }

    [Theory]
    [InlineData("7H 9H JH AH 7D 9D 7C 9C", 0, "81 Hearts")]
    [InlineData("7H 9H JH AH 7D 9D 7C 9C", 100, "110 Hearts")]
    [InlineData("7H 9H JH AH 7D 9D 7C 9C", 110, "pass")]
    [InlineData("7H 8H 9H JH AH 7D 9D 7C", 110, "120 Hearts")] // a sequence is worth one step
    [InlineData("KH QH 10H 8H 7H 7D 9D 7C", 90, "100 Hearts")]
    [InlineData("JH QH 8H 7H AD 9D 8C 7S", 0, "pass")]
    [InlineData("JH QH 8H 7H AD 9D AC 7S", 0, "81 Hearts")]
    [InlineData("AH 10H AD 10D AC 10C AS 10S", 160, "250 NoTrump")]
    [InlineData("AH 10H AD 10D AC 10C AS 10S", 250, "pass")]
    [InlineData("JH 9H JD 9D JC 7C 8S QS", 90, "100 AllTrump")]
    [InlineData("7S 8S 9S 10S JS QS KS AS", 160, "250 Spades")]
    public void BidsTheNextCoincheValueThatTheBestRatingReaches(string hand, int contract, string expected)
    {
        var deal = new Deal(GameMode.Coinche, GamePhase.FirstTurnForContractProposal).Hand(0, hand);
        if (contract > 0)
            deal.Contract(SuitType.Clubs, taker: 3, value: contract);

        var bid = deal.BidOf(RuleBot(GameMode.Coinche));

        Assert.Equal(expected, bid);
    }

    [Fact]
    public void PassesAfterACoinche()
    {
        var deal = new Deal(GameMode.Coinche, GamePhase.FirstTurnForContractProposal)
            .Hand(0, "7H 9H JH AH 7D 9D 7C 9C").Contract(SuitType.Clubs, taker: 3, coinched: true);

        Assert.Equal("pass", deal.BidOf(RuleBot(GameMode.Coinche)));
    }

    [Theory]
    [InlineData(GameMode.Coinche, "7H 8H 9H QH QD QC QS KS", "FourOfAKind")]
    [InlineData(GameMode.Coinche, "7H 8H 9H 7C 8C 9C 7D AS", "Third")]
    [InlineData(GameMode.Coinche, "7H 8H 9H 7C 8C 9C 7D", null)]
    [InlineData(GameMode.Zivazo, "7H 8H 9H QH QD QC QS KS", null)]
    public void DeclaresItsBestCombinationBeforeTheFirstCard(GameMode mode, string hand, string? expected)
    {
        var deal = new Deal(mode).Contract(SuitType.Spades).Hand(0, hand);

        var move = RuleBot(mode).GetDeclarations(0, deal.State, deal.Game.actionValidator) as MakeDeclaration;

        Assert.Equal(expected, move?.declarations?.Single().DeclarationType.ToString());
    }
}
