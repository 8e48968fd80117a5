using AIDecisionTree.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tests;

public class CardAnalysisTests
{
    [Theory]
    [InlineData(3, "AH 7S", 0)]        // a trump takes the ace, whatever the seat order
    [InlineData(1, "KH AC 10H", 3)]    // a club on hearts wins nothing
    [InlineData(2, "8S 7H 7S", 0)]     // the trump seven and eight tie: the lower seat keeps the trick
    public void WhoIsWinningTheTrick(int leader, string table, int expected) =>
        Assert.Equal(expected, Spades().Table(leader, table).State.GetWinningPlayer());

    [Theory]
    [InlineData("QS", "KS")]
    [InlineData("JS", "none")]
    [InlineData("10H", "none")]
    public void OvertrumpTakesTheLowestTrumpAboveTheWinningOne(string winning, string expected)
    {
        var deal = Spades().Hand(1, "7S KS 9S").Table(0, winning);
        Assert.Equal(expected, Deal.CardOf(deal.State.Overtrump(1, deal.Validator, deal.Score)));
    }

    [Theory]
    [InlineData("7H 8H KH 7C AS", "7H")]       // worthless, from the longest suit
    [InlineData("7H 8H 7C 8C AS", "7C")]       // the later suit on equal length
    [InlineData("KD 10C QS", "KD")]            // nothing worthless: the weakest
    public void FallbackPlaysTheCheapestCard(string hand, string expected)
    {
        var deal = Spades().Hand(0, hand).Table(0, "");
        Assert.Equal(expected, Deal.CardOf(deal.State.EnhancedFallbackMove(0, deal.State.players[0].Hand, deal.Validator, deal.Score, -1)));
    }

    [Theory]
    [InlineData("KC 7D", "AC 7C 8C 9H", new[] { SuitType.Clubs }, new[] { SuitType.Clubs })]
    [InlineData("KC QC", "AC 7C 8C 9H", new SuitType[0], new[] { SuitType.Clubs })]
    [InlineData("KC 7D", "10C 7C 8C 9H", new SuitType[0], new[] { SuitType.Clubs })]
    [InlineData("KS 7D", "AS 7S 8S 9H", new SuitType[0], new SuitType[0])]
    public void SuitsWorthLeadingAgain(string hand, string trick, SuitType[] singleCardSuits, SuitType[] suits)
    {
        var rounds = Spades().Hand(0, hand).Played(0, trick).Table(0, "").State.AnalyzeSuitRounds(0, -1);
        Assert.Equal(singleCardSuits, rounds.SingleCardSuits);
        Assert.Equal(suits, rounds.Suits);
    }

    [Theory]
    [InlineData(0, "7H 8D 9H 7C", true)]     // both opponents threw plain cards on our hearts
    [InlineData(0, "7H 8D 9H 10H", false)]   // one of them followed
    [InlineData(1, "7H 8D 9H 7C", false)]    // the opponents led
    public void OpponentsOutOfTrumps(int leader, string trick, bool expected) =>
        Assert.Equal(expected, Spades().Played(leader, trick).State.CheckIfOpponentsFinishedTrumps(2));

    [Fact]
    public void ACardOnThePartnersTrickIsUnsafeWhileTheNextOpponentCanTrump()
    {
        var deal = Spades().Hand(2, "KH").Hand(3, "7S 8D").Table(0, "AH 7H");
        var move = new PlayCard { PlayerId = 2, SelectedCard = Deal.OneCard("KH").Id };

        Assert.False(deal.State.PKValidateTeammateWinningSafety(move, 2));
        deal.Hand(3, "8H 7S");
        Assert.True(deal.State.PKValidateTeammateWinningSafety(move, 2));
    }

    [Theory]
    [InlineData("JS 9S", false)]
    [InlineData("JS 9S KH 10H", true)]
    [InlineData("JS 7S QS KS", true)]
    [InlineData("JS 7S QS AH", true)]
    [InlineData("JS 7S QS KH", false)]
    [InlineData("9S 7S QS KS", true)]
    [InlineData("9S 7S QS", false)]
    [InlineData("7S 8S QS AH AD", true)]
    [InlineData("7S 8S QS KS AH", true)]
    [InlineData("7S 8S QS KS", false)]
    [InlineData("7S 8S QS KS 10S", true)]
    public void HandsThatTakeASpadeContract(string hand, bool expected) =>
        Assert.Equal(expected, Spades().State.ZivazoShouldTakeContract(SuitType.Spades, Deal.Cards(hand)));

    [Theory]
    [InlineData("AH AD AC AS", false, 100, ContractSuit.NoTrump)]
    [InlineData("AH AD AC AS", true, 110, ContractSuit.NoTrump)]
    [InlineData("AH AD 10D", false, 81, ContractSuit.NoTrump)]
    [InlineData("AH AD", false, 0, ContractSuit.NoTrump)]
    [InlineData("JH 9H JD 9D JC", false, 100, ContractSuit.AllTrump)]
    [InlineData("7S 8S 9S 10S JS QS KS AS", false, 500, ContractSuit.Spades)]
    [InlineData("7S 8S 9S 10S JS QS KS AH", false, 250, ContractSuit.Spades)]
    [InlineData("JS 9S 7S 8S", false, 0, ContractSuit.Spades)]
    [InlineData("JS 9S 7S 10S", false, 110, ContractSuit.Spades)]
    [InlineData("JS 9S AS AH AD", false, 110, ContractSuit.Spades)]
    [InlineData("KS QS 7S 8S 9S", false, 100, ContractSuit.Spades)]
    [InlineData("9S AS 7S 8S", false, 90, ContractSuit.Spades)]
    [InlineData("JS 10S 7S AH", false, 81, ContractSuit.Spades)]
    [InlineData("JS 10S 7S", false, 0, ContractSuit.Spades)]
    [InlineData("JS 7S 8S AH", false, 0, ContractSuit.Spades)]
    public void CoincheBidsByHand(string hand, bool hasDeclaration, int expected, ContractSuit suit)
    {
        var state = new Deal(GameMode.Coinche).Contract(SuitType.Spades).State;
        var cards = Deal.Cards(hand);
        var bid = suit switch
        {
            ContractSuit.NoTrump => state.CalcCoincheSAContract(1, cards, hasDeclaration),
            ContractSuit.AllTrump => state.CalcCoincheTAContract(1, cards, hasDeclaration),
            _ => state.CalcCoincheTrumpContractForSuit(1, cards, (SuitType)suit, hasDeclaration),
        };
        Assert.Equal(expected, (int?)bid?.Value ?? 0);
        Assert.Equal(suit, bid?.Trump ?? suit);
    }

    [Fact]
    public void OfEqualSuitBidsTheLaterSuitIsNamed()
    {
        var bid = new Deal(GameMode.Coinche).Contract(SuitType.Spades)
            .State.CalcCoincheTrumpContract(0, Deal.Cards("9H AH 7H 8H 9S AS 7S 8S"), false);
        Assert.Equal((TargetScoreZivazoCoinche.A90, ContractSuit.Spades), (bid!.Value, bid.Trump));
    }

    static Deal Spades() => new Deal().Contract(SuitType.Spades);
}
