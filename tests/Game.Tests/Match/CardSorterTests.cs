/*
 * Sorts hands written as text and compares the order with the expected text. In the first row
 * clubs are trump, so the suits run black, red, black, red.
 */
using Harbinet.Zivazo.Core.DataModel;
using ZivazoV2;

namespace Harbinet.Tests.Match;

public class CardSorterTests
{
    [Theory]
    [InlineData("7♥ J♦ 9♣ A♠ K♥ 8♠ 10♣ 9♦", SuitType.Clubs, "9♣ 10♣ J♦ 9♦ A♠ 8♠ K♥ 7♥")]
    [InlineData("7♥ J♦ A♠ K♥ 8♠", SuitType.Hearts, "K♥ 7♥ A♠ 8♠ J♦")]
    [InlineData("7♥ J♦ A♠ K♥ 8♠", SuitType.Undefined, "K♥ 7♥ A♠ 8♠ J♦")]
    [InlineData("7♥ J♦ A♠", SuitType.Spades, "A♠ 7♥ J♦")]
    [InlineData("Q♦ J♦ 9♦ 7♦", SuitType.Diamonds, "J♦ 9♦ Q♦ 7♦")]
    public void HandIsGroupedWithTrumpsFirstAndColoursInTurn(string hand, SuitType trump, string expected)
    {
        var cards = hand.Split(' ').Select(text => Card.AllCards.Single(card => card.PrintableValueAndSymbol() == text).Id).ToList();
        var sorted = CardSorter.Sort(cards, GameMode.Zivazo, new() { Taken = true, Trump = trump });
        // The sorter maps card IDs to places; indexing AllCards by ID relies on each ID being its
        // index.
        Assert.Equal(expected,
            string.Join(' ', sorted.OrderBy(place => place.Value).Select(place => Card.AllCards[place.Key].PrintableValueAndSymbol())));
    }
}
