using GOAI.Bots;
using GOAI.Bots.Goals;
using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tests;

public class GoalTests
{
    internal static Context ContextOf(Deal deal) => new(deal.State.currentPlayerId, deal.State, deal.Validator, deal.Score, -1);

    [Fact]
    public void AForcedCardIsScoredByTheFirstGoalAlone()
    {
        var deal = Spades().Hand(1, "8H AD KC").Table(0, "7H").Rest(3);
        var bot = new GoalBot(deal.Score);

        Assert.Equal("8H", deal.CardOf(bot));
        var entry = Assert.Single(bot.Logger.Logs);
        Assert.Equal(("OnlyOneValidCard", 1000f, 1f), (entry.Goal.Name, entry.Score, entry.Weight));
    }

    [Theory]
    [InlineData("7H 7D 7C")]
    [InlineData("7C 7H 7D")]
    public void EqualCardsArePlayedInHandOrder(string hand)
    {
        var deal = Spades().Hand(0, hand).Table(0, "").Rest(3);
        Assert.Equal(hand.Split(' ')[0], deal.CardOf(new GoalBot(deal.Score)));
    }

    [Fact]
    public void PointsGoToATrickThatThePartnerHasWon()
    {
        var deal = Spades().Hand(3, "7D KD AD 10C").Table(0, "7H AH 8H").Rest(3);
        var context = ContextOf(deal);
        var feed = new FeedPartnerWithPointsGoal();

        Assert.Equal(0.4f, feed.GetWeight(context));
        Assert.Equal([0f, 1f, 0.5f, 1f], context.ValidCards.Select(card => feed.Evaluate(card, context)));
        Assert.Equal("KD", deal.CardOf(new GoalBot(deal.Score)));
    }

    [Fact]
    public void WithoutALegalCardThereIsNoMove()
    {
        var deal = Spades().Table(0, "");
        Assert.Equal("none", deal.CardOf(new GoalBot(deal.Score)));
    }

    /// <summary>Seat 0 took the contract in spades; the goals look at what their seat may lead or follow with.</summary>
    public static TheoryData<PlayGoal, string, float> Weights => new()
    {
        { new VoidingSuitGoal(), "lead, no trump", 0f },
        { new PreserveTrumpGoal(), "lead, no trump", 0f },
        { new PreserveTrumpGoal(), "second in the last trick, one trump", 0.8f * 0.8f * 0.8f * 1.3f },
    };

    [Theory, MemberData(nameof(Weights), DisableDiscoveryEnumeration = true)]
    public void GoalsWeighBySituation(PlayGoal goal, string situation, float expected) =>
        Assert.Equal(expected, goal.GetWeight(ContextOf(Situation(situation))), 4);

    internal static Deal Situation(string name) => name switch
    {
        "lead, no trump" => Spades().Hand(0, "AH 10H KH 7H 8D 9D 7C 8C").Table(0, "").Rest(),
        "second in the last trick, one trump" => SevenTricks().Hand(1, "7S").Table(0, "7H"),
        "last after two tricks" => Spades().Hand(3, "8H KD 7C 9C 10C AC")
            .Played(0, "AD 7D 8D 9D").Played(0, "10D JD QD 8C").Table(0, "7H AH 9H").Rest(6),
        "lead after one trick" => Spades().Hand(1, "8H KD 7C 9C 10C AC QC").Played(1, "7H 10H JH AH").Table(1, "").Rest(7),
        "lead after our trump lead" => Spades().Hand(1, "7S KD 7C 9C 10C")
            .Played(1, "JS 8S 9S 7H").Played(0, "AD 7D 8D 9D").Played(0, "10D JD QD 8C").Table(1, "").Rest(5),
        _ => throw new ArgumentOutOfRangeException(nameof(name), name, "no such situation"),
    };

    static Deal SevenTricks()
    {
        var deal = Spades();
        for (var trick = 0; trick < 7; trick++)
            deal.Played(0, "8H 9H 10H JH");
        return deal;
    }

    public static TheoryData<PlayGoal, Deal, string, float> Scores => new()
    {
        // Leading the first trick: a lone seven can be ruffed later, a trump can't.
        { new VoidingSuitGoal(), Spades().Hand(0, "7H 7S 8S KD QD 8D 9D 10D").Table(0, ""), "7H", 0.99f },
        { new VoidingSuitGoal(), Spades().Hand(0, "7H 7S 8S KD QD 8D 9D 10D").Table(0, ""), "7S", 0f },
    };

    [Theory, MemberData(nameof(Scores), DisableDiscoveryEnumeration = true)]
    public void GoalsScoreCards(PlayGoal goal, Deal deal, string card, float expected) =>
        Assert.Equal(expected, goal.Evaluate(Deal.OneCard(card), ContextOf(deal)), 4);

    [Fact]
    public void TheReportNamesTheGoalThatDecidedAndShowsEveryHand()
    {
        var deal = Spades().Hand(1, "8H AD KC").Table(0, "7H").Rest(3);
        var context = ContextOf(deal);
        var bot = new GoalBot(deal.Score);
        deal.CardOf(bot);

        var lines = InferenceDebugger.DescribeDecision(context, Deal.OneCard("8H"), bot.Logger, "a test").Split(Environment.NewLine);

        Assert.Equal("Trick 1 | Position 2/4 | Player 1 | 8 Hearts | Primary Goal: OnlyOneValidCard", lines[0]);
        Assert.Contains("Contract: ♠ Spades (Player 0)", lines);
        Assert.Contains("  Player 0: ♥7", lines);
        Assert.Contains("  Cards: ♥8, ♦A, ♣K (3 cards)", lines);
        Assert.Contains("♥8: 1000.000 total ⭐ SELECTED", lines);
        Assert.Contains("  OnlyOneValidCard: 1000.000 × 1.000 = 1000.000", lines);
    }

    internal static Deal Spades() => new Deal().Contract(SuitType.Spades);
}
