using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tests;

public class InferenceTests
{
    const string OwnHand = "7H AH 8D 9C 10C KC 7S JS";

    [Fact]
    public void UnseenCardsAreSharedEquallyAmongTheOtherSeats()
    {
        var inference = new Inference(1, Spades().Hand(1, OwnHand).Rest().Table(1, "").State);

        foreach (var card in Card.AllCards)
        {
            var isOwn = Deal.Cards(OwnHand).Contains(card);
            Assert.Equal(isOwn ? 1f : 0f, inference.GetCardProbability(1, card));
            Assert.All([0, 2, 3], seat => Assert.Equal(isOwn ? 0f : 1f / 3, inference.GetCardProbability(seat, card)));
        }
    }

    [Fact]
    public void ASeatThatFailedToFollowHasNoneOfTheSuitLeft()
    {
        var deal = Spades().Hand(0, "7H 8D 9C 10C KC 7S JS").Played(0, "AH KH 7D QH").Table(0, "").Rest(7);
        var inference = new Inference(0, deal.State);

        var ten = Deal.OneCard("10H");
        Assert.True(inference.PlayerInfo[2].VoidedSuits[(int)SuitType.Hearts]);
        Assert.Equal([0f, 0.5f, 0f, 0.5f], Enumerable.Range(0, 4).Select(seat => inference.GetCardProbability(seat, ten)));
        Assert.Equal(0f, inference.GetCardProbability(1, Deal.OneCard("AH")));
    }

    /// <summary>Seat 2 decides; seat 3 has shown out of hearts and still plays after it.</summary>
    [Theory]
    [InlineData("AH 7H", "JS", 1f)]      // the highest trump takes the partner's ace
    [InlineData("AH 7H", "10H", 0f)]     // can't beat the ace
    [InlineData("AH 9S", "8S", 0f)]      // under-trumps
    public void ChanceToWinTheTrick(string table, string card, float expected)
    {
        var deal = Spades().Hand(2, "8D 9D 10D JS 8S 10H").Played(0, "KH 8H 9H 7C").Table(0, table).Rest(7);
        Assert.Equal(expected, new Inference(2, deal.State).EstimateWinProbability(Deal.OneCard(card)), 4);
    }

    [Fact]
    public void ThePartnersAceFallsToTheTrumpsOfAnOpponentWithoutTheSuit()
    {
        // Seven trumps are shared by three seats: more than one for seat 3, which has no hearts and plays last.
        var deal = Spades().Hand(2, "8D 9D 10D JS 10H QH JH").Played(0, "KH 8H 9H 7C").Table(0, "AH 7H").Rest(7);
        Assert.Equal(0f, new Inference(2, deal.State).EstimatePartnerWinProbability());

        // Now one trump is out, and seat 3 holds it with a chance of one in three.
        deal.Played(0, "7S 8S 9S 10S").Played(0, "7D QS KS AC");
        Assert.Equal(2f / 3, new Inference(2, deal.State).EstimatePartnerWinProbability(), 4);
    }

    [Fact]
    public void WithoutATrumpSuitTheLedSuitWins()
    {
        var deal = new Deal(GameMode.Coinche).Contract(SuitType.Undefined, noTrump: true).Hand(1, "AS 8H").Table(0, "7H").Rest(2);
        var inference = new Inference(1, deal.State);

        Assert.False(inference.CanBeatCardOnTable(Deal.OneCard("AS")));
        Assert.True(inference.CanBeatCardOnTable(Deal.OneCard("8H")));
        Assert.False(inference.IsVoidInTrump(2));
    }

    static Deal Spades() => new Deal().Contract(SuitType.Spades);
}
