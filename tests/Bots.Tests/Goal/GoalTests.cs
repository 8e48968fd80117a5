using GOAI.Bots;
using GOAI.Bots.Goals;
using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tests;

public class GoalTests
{
    static Context ContextOf(TestDeal deal) => new(deal.State.currentPlayerId, deal.State, deal.Validator, deal.Score, -1);

    static string? Play(GoalBot bot, TestDeal deal) =>
        TestDeal.Name(bot.CalculateMove(deal.State.currentPlayerId, deal.State, deal.Validator));

    [Fact]
    public void A_forced_card_is_scored_by_the_first_goal_alone()
    {
        var deal = new TestDeal().Hand(1, "8H AD KC").Table(0, "7H").DealRest(3);
        var bot = new GoalBot(deal.Score);

        Assert.Equal("8H", Play(bot, deal));
        var entry = Assert.Single(bot.Logger.Logs);
        Assert.Equal(("OnlyOneValidCard", 1000f, 1f), (entry.Goal.Name, entry.Score, entry.Weight));
    }

    [Theory]
    [InlineData("7H 7D 7C")]
    [InlineData("7C 7H 7D")]
    public void Equal_cards_are_played_in_hand_order(string hand)
    {
        var deal = new TestDeal().Hand(0, hand).Table(0).DealRest(3);
        Assert.Equal(hand.Split(' ')[0], Play(new GoalBot(deal.Score), deal));
    }

    [Fact]
    public void Points_go_to_a_trick_that_the_partner_has_won()
    {
        var deal = new TestDeal().Hand(3, "7D KD AD 10C").Table(0, "7H AH 8H").DealRest(3);
        var context = ContextOf(deal);
        var feed = new FeedPartnerWithPointsGoal();

        Assert.Equal(0.4f, feed.GetWeight(context));
        Assert.Equal([0f, 1f, 0.5f, 1f], context.ValidCards.Select(card => feed.Evaluate(card, context)));
        Assert.Equal("KD", Play(new GoalBot(deal.Score), deal));
    }

    [Fact]
    public void Without_a_legal_card_there_is_no_move()
    {
        var deal = new TestDeal().Table(0);
        Assert.Throws<InvalidOperationException>(() => Play(new GoalBot(deal.Score), deal));
    }

    /// <summary>Seat 0 took the contract in spades; the goals look at what their seat may lead or follow with.</summary>
    public static TheoryData<PlayGoal, string, float> Weights => new()
    {
        { new VoidingSuitGoal(), "lead, no trump", 0f },
        { new PreserveTrumpGoal(), "lead, no trump", 0f },
        { new PreserveTrumpGoal(), "second in the last trick, one trump", 0.8f * 0.8f * 0.8f * 1.3f },
        { new AvoidOvertrumpGoal(), "lead, no trump", 0f },
        { new AvoidOvertrumpGoal(), "second in the last trick, one trump", 1f },
        { new MaximizePointsGoal(), "second in the last trick, one trump", 0f },
        { new DenyReentryGoal(), "last after two tricks", 0.8f * 1.2f },
        { new SuitControlGoal(), "lead, no trump", 0.8f * 1.2f * 1.225f },
        { new SuitReplayAnalysisGoal(), "lead after one trick", 1.2f * 1.1f },
        { new OpponentTrumpDepletionGoal(), "lead after our trump lead", 1.2f * 1.3f * 2f },
        { new RemainingCardsAnalysisGoal(), "lead, no trump", 0f },
        { new RemainingCardsAnalysisGoal(), "last after two tricks", 0f },
        { new EndgameOptimizationGoal(), "second in the last trick, one trump", 1f },
        { new MultiTrickPlanningGoal(), "second in the last trick, one trump", 0.1f },
    };

    [Theory, MemberData(nameof(Weights))]
    public void Goals_weigh_by_situation(PlayGoal goal, string situation, float expected) =>
        Assert.Equal(expected, goal.GetWeight(ContextOf(Situation(situation))), 4);

    static TestDeal Situation(string name) => name switch
    {
        "lead, no trump" => new TestDeal().Hand(0, "AH 10H KH 7H 8D 9D 7C 8C").Table(0).DealRest(),
        "second in the last trick, one trump" => SevenTricks().Hand(1, "7S").Table(0, "7H"),
        "last after two tricks" => new TestDeal().Hand(3, "8H KD 7C 9C 10C AC")
            .Trick(0, "AD 7D 8D 9D").Trick(0, "10D JD QD 8C").Table(0, "7H AH 9H").DealRest(6),
        "lead after one trick" => new TestDeal().Hand(1, "8H KD 7C 9C 10C AC QC").Trick(1, "7H 10H JH AH").Table(1).DealRest(7),
        "lead after our trump lead" => new TestDeal().Hand(1, "7S KD 7C 9C 10C")
            .Trick(1, "JS 8S 9S 7H").Trick(0, "AD 7D 8D 9D").Trick(0, "10D JD QD 8C").Table(1).DealRest(5),
        _ => throw new ArgumentOutOfRangeException(nameof(name), name, "no such situation"),
    };

    static TestDeal SevenTricks()
    {
        var deal = new TestDeal();
        for (var trick = 0; trick < 7; trick++)
            deal.Trick(0, "8H 9H 10H JH");
        return deal;
    }

    [Fact]
    public void An_unseen_ace_makes_the_ten_unsafe_unless_the_partner_played_it()
    {
        var goal = new RemainingCardsAnalysisGoal();
        float Score(string table)
        {
            var context = ContextOf(new TestDeal().Hand(2, "10H 7C").Table(0, table).DealRest(2));
            return goal.Evaluate(TestDeal.Card("10H"), context);
        }

        Assert.Equal(0.2f, Score("KH 7H"), 4);
        Assert.Equal(1.05f, Score("AH 7H"), 4);
    }

    [Fact]
    public void High_trumps_are_saved_once_an_opponent_has_none()
    {
        var context = ContextOf(new TestDeal().Hand(0, "9S 7S AD").Trick(0, "AS KD 8S 10S").Table(0).DealRest(3));
        var goal = new OpponentTrumpDepletionGoal();

        Assert.Equal(2 * 1.3f, goal.GetWeight(context), 4);
        Assert.True(goal.Evaluate(TestDeal.Card("9S"), context) < goal.Evaluate(TestDeal.Card("7S"), context));
        Assert.True(goal.Evaluate(TestDeal.Card("7S"), context) < goal.Evaluate(TestDeal.Card("AD"), context));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(600, true)]
    [InlineData(1100, false)]
    public void Planning_stops_when_its_time_is_up(int millisecondsPerLook, bool looksAtTheTrick)
    {
        var context = ContextOf(new TestDeal().Hand(0, "AH 7D 8D 9D").Table(0).DealRest(4));
        var score = new MultiTrickPlanningGoal(new SlowClock(millisecondsPerLook)).Evaluate(TestDeal.Card("AH"), context);
        Assert.Equal(looksAtTheTrick, score != ScoreHelper.Medium);
    }

    sealed class SlowClock(int millisecondsPerLook) : TimeProvider
    {
        long _now;

        public override long TimestampFrequency => 1000;

        public override long GetTimestamp() => _now += millisecondsPerLook;
    }

    [Fact]
    public void The_report_names_the_goal_that_decided_and_shows_every_hand()
    {
        var deal = new TestDeal().Hand(1, "8H AD KC").Table(0, "7H").DealRest(3);
        var context = ContextOf(deal);
        var bot = new GoalBot(deal.Score);
        Play(bot, deal);

        var lines = InferenceDebugger.DescribeDecision(context, TestDeal.Card("8H"), bot.Logger, "a test").Split(Environment.NewLine);

        Assert.Equal("Trick 1 | Position 2/4 | Player 1 | 8 Hearts | Primary Goal: OnlyOneValidCard", lines[0]);
        Assert.Contains("Contract: ♠ Spades (Player 0)", lines);
        Assert.Contains("  Player 0: ♥7", lines);
        Assert.Contains("  Cards: ♥8, ♦A, ♣K (3 cards)", lines);
        Assert.Contains("♥8: 1000.000 total ⭐ SELECTED", lines);
        Assert.Contains("  OnlyOneValidCard: 1000.000 × 1.000 = 1000.000", lines);
    }
}
