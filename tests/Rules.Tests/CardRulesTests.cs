using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

/// <summary>Which card may be played on which.</summary>
public class CardRulesTests
{
    [Theory]
    // A plain suit is led: follow it, with any card.
    [InlineData("Spades", "AH", "7H KS", "7H", true)]
    [InlineData("Spades", "AH", "7H KS", "KS", false)]
    // Whoever can't follow must trump an opponent, not a winning partner, who may have led a mere Seven.
    [InlineData("Spades", "7H AH", "8D 7S", "8D", false)]
    [InlineData("Spades", "AH 7H", "8D 7S", "8D", true)]
    [InlineData("Spades", "7H 8D", "9D 7S", "9D", true)]
    [InlineData("Spades", "7H AH", "8D 9D", "8D", true)]
    // A trump must beat the trump on the table if it can.
    [InlineData("Spades", "AH 9S", "JS 7S", "7S", false)]
    [InlineData("Spades", "AH 9S", "JS 7S", "JS", true)]
    [InlineData("Spades", "AH 9S", "7S 8S", "7S", true)]
    // Trump is led: over-trump whoever played it.
    [InlineData("Spades", "9S", "JS 10S", "10S", false)]
    [InlineData("Spades", "9S 7S", "JS 10S", "10S", false)]
    [InlineData("Spades", "JS", "9S 7S", "7S", true)]
    [InlineData("Spades", "JS", "7S AH", "AH", false)]
    [InlineData("Spades", "JS", "7H AH", "AH", true)]
    // The leader is free, but not to play a card that isn't there.
    [InlineData("Spades", "", "7H AH", "7H", true)]
    [InlineData("Spades", "", "7H AH", "8H", false)]
    public void BothModesAgree(string trump, string table, string hand, string card, bool isAllowed)
    {
        AssertAnswer(GameMode.Zivazo, trump, table, hand, card, isAllowed);
        AssertAnswer(GameMode.Coinche, trump, table, hand, card, isAllowed);
    }

    [Theory]
    [InlineData(GameMode.Zivazo, true)]
    [InlineData(GameMode.Coinche, false)]
    public void OnlyInClassicGamesAPartnerWhoTrumpedFreesFromGoingHigher(GameMode mode, bool isAllowed) =>
        AssertAnswer(mode, "Spades", "AH 9S 7H", "JS 7S", "7S", isAllowed);

    [Theory]
    [InlineData("AllTrump", "9C", "10C JC", "10C", false)]
    [InlineData("AllTrump", "9C", "10C 7D", "7D", false)]
    [InlineData("AllTrump", "JC", "10C 7D", "10C", true)]
    [InlineData("AllTrump", "9C", "JD 7D", "7D", true)]
    [InlineData("NoTrump", "9C", "10C 7C", "7C", true)]
    [InlineData("NoTrump", "9C", "10C 7D", "7D", false)]
    [InlineData("NoTrump", "9C", "AS 7D", "7D", true)]
    public void ContractsWithoutATrumpSuit(string trump, string table, string hand, string card, bool isAllowed) =>
        AssertAnswer(GameMode.Coinche, trump, table, hand, card, isAllowed);

    static void AssertAnswer(GameMode mode, string trump, string table, string hand, string card, bool isAllowed)
    {
        var game = Deal.InTrick(mode, trump, table, hand);
        var move = new PlayCard { PlayerId = game.GameState.currentPlayerId, SelectedCard = Deal.Id(card) };
        Assert.Equal(isAllowed ? ActionValidity.Ok : ActionValidity.NotValidCard, game.Validate(move));
    }

    [Theory]
    [InlineData(0, 32, ActionValidity.NotYourTurn)]
    [InlineData(1, 32, ActionValidity.NotValidCard)]
    [InlineData(1, -1, ActionValidity.NotValidCard)]
    [InlineData(99, 0, ActionValidity.NotYourTurn)]
    public void AnotherClientMaySendAnyNumber(int seat, int card, ActionValidity answer)
    {
        foreach (var mode in Enum.GetValues<GameMode>())
            Assert.Equal(answer, Deal.InTrick(mode, "Spades", "AH", "7H").Validate(new PlayCard { PlayerId = seat, SelectedCard = card }));
    }
}
