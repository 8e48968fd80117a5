using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

public class RuleBotPlayTests
{
    public static TheoryData<string, string, Deal> Situations => new()
    {
        { "JS", "the taker opens with the jack of trump",
            Spades().Hand(0, "JS 7S AH 8H 9D KD 8C QC").Table(0, "") },
        { "JS", "so does the taker's partner",
            Spades(taker: 2).Hand(0, "JS 7S AH 8H 9D KD 8C QC").Table(0, "") },
        { "AH", "a defender draws no trumps",
            Spades(taker: 1).Hand(0, "JS 7S AH 8H 9D KD 8C QC").Table(0, "") },
        { "AD", "a lesser trump doesn't open: the ace of the longest suit does",
            Spades().Hand(0, "9S 7S AH 8H AD KD 8D QC").Table(0, "") },
        { "9S", "later the strongest trump left is led",
            Spades().Hand(0, "9S 7S 8D").Played(0, "JS QS 8S KS").Table(0, "") },
        { "7D", "no trump is led once the opponents are out of them",
            Spades().Hand(0, "9S 7D 8D").Played(0, "JS 7H 8S 8H").Table(0, "") },
        { "8S", "with nothing to lead: the weakest worthless card of the longest suit",
            new Deal().Contract(SuitType.Diamonds, taker: 1).Hand(0, "7H 8C 8S 9S KS JD").Table(0, "") },
        { "KH", "without a worthless card: the weakest",
            Spades(taker: 1).Hand(0, "KH 10C").Table(0, "") },
        { "8C", "a lone card whose ace is gone clears its suit",
            Spades(taker: 1).Hand(0, "8C 7D 9D QD").Played(0, "AC 10C 9C 7C").Table(0, "") },
        { "7S", "a worn suit is led from below",
            new Deal().Contract(SuitType.Hearts, taker: 1).Hand(0, "KS 10S 7S QC")
                .Played(0, "AS 8S 9S JS").Played(0, "QS 7D 8D 9D").Table(0, "") },
        { "10H", "the last seat gives its best card to its partner",
            Spades().Hand(0, "10H KH 7C").Table(1, "7H AH 8H") },
        { "7H", "a ten stays back while trumps are out and the suit is spent",
            Spades().Hand(0, "10H 7H 8C").Played(1, "8H 9H JH QH").Played(1, "KH 7S 8S 9S").Table(2, "AH 9D") },
        { "JS", "the last seat beats the nine of trump with the jack, since an ace isn't enough",
            Spades().Hand(0, "AS JS 7H").Table(1, "9S 7S 8S") },
        { "8S", "a trump that an ace in an opponent's hand outscores isn't spent",
            Spades().Hand(0, "KS 8S 7H").Hand(1, "AH 7D").Table(3, "7S") },
        { "AH", "an opponent's ten is taken",
            Spades().Hand(0, "AH 7H 8C").Table(3, "10H") },
        { "7S", "an opponent's ace is trumped as cheaply as possible",
            Spades().Hand(0, "7S JS 8C").Table(3, "AH") },
        { "none", "an empty hand has no move",
            Spades().Table(3, "AH") },
    };

    [Theory]
    [MemberData(nameof(Situations), DisableDiscoveryEnumeration = true)]
    public void PlaysByTheSituation(string expected, string situation, Deal deal)
    {
        var played = deal.CardOf(new BotSimpleAI(new ScoreCalculatorZivazo()));
        Assert.True(expected == played, $"{situation}: expected {expected}, played {played}");
    }

    [Fact]
    public void PlaysTheCheapestCardWhenARuleFails()
    {
        var deal = Spades().Hand(0, "AH 7H 8H").Table(0, "");
        deal.State.gameTricks.Add(new Trick());

        Assert.Equal("7H", deal.CardOf(new BotSimpleAI(new ScoreCalculatorZivazo())));
    }

    [Theory]
    [InlineData("7H", "AC", SuitType.Hearts, 1)]
    [InlineData("7S", "AH", SuitType.Hearts, 1)]
    [InlineData("AH", "KH", SuitType.Hearts, 1)]
    [InlineData("AC", "7H", SuitType.Hearts, -1)]
    [InlineData("KC", "KD", null, 0)]
    [InlineData("7S", "AH", null, 1)]
    [InlineData("AH", "7S", SuitType.Spades, -1)]
    public void CardsCompareByTrumpThenLedSuitThenRank(string card, string other, SuitType? led, int expected)
    {
        var contract = new Contract { Trump = SuitType.Spades };

        ZivazoComparableCard Comparable(string name) => new(Deal.OneCard(name), contract, GameMode.Zivazo, (int?)led ?? -1);

        Assert.Equal(expected, Comparable(card).CompareTo(Comparable(other)));
        Assert.Equal(-expected, Comparable(other).CompareTo(Comparable(card)));
    }

    [Fact]
    public void TheDummyNeverPlaysTheLastOfSeveralLegalCards()
    {
        var free = Spades().Hand(0, "7H 8D 9C").Table(0, "");
        var forced = Spades().Hand(0, "7D 8D 9H").Table(3, "AH");

        var played = Enumerable.Range(0, 200).Select(_ => free.CardOf(new DummyBot())).ToHashSet();

        Assert.Equal(["7H", "8D"], played.Order());
        Assert.Equal("9H", forced.CardOf(new DummyBot()));
    }

    static Deal Spades(int taker = 0) => new Deal().Contract(SuitType.Spades, taker);
}
