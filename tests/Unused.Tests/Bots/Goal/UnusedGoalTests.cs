using GOAI.Bots.Goals;
using GOAI.Core;
using static Harbinet.Tests.GoalTests;

namespace Harbinet.Tests;

public class UnusedGoalTests
{
    /// <summary>Seat 0 took the contract in spades; the goals look at what their seat may lead or follow with.</summary>
    public static TheoryData<PlayGoal, string, float> Weights => new()
    {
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

    [Theory, MemberData(nameof(Weights), DisableDiscoveryEnumeration = true)]
    public void GoalsWeighBySituation(PlayGoal goal, string situation, float expected) =>
        Assert.Equal(expected, goal.GetWeight(ContextOf(Situation(situation))), 4);

    public static TheoryData<PlayGoal, Deal, string, float> Scores => new()
    {
        // A lone king whose ace has gone, with the ten still out and without it.
        { new SuitReplayAnalysisGoal(), Spades().Hand(0, "KH 7D 8D").Played(1, "7H AH 8H 9H").Table(0, ""), "KH", 0.88f },
        { new SuitReplayAnalysisGoal(), Spades().Hand(0, "KH 7D 8D").Played(1, "7H AH 10H 9H").Table(0, ""), "KH", 0.9f },
        // The lowest card of a long suit goes first.
        { new SuitControlGoal(), LateHearts(), "8H", 0.8f },
        { new SuitControlGoal(), LateHearts(), "QH", 0.755f },
        { new SuitControlGoal(), LateHearts(), "7D", 0.01f },
        // In defence, a worthless card on a lost trick.
        { new EndgameOptimizationGoal(), Spades().Hand(1, "7H 8D 9D").Table(0, "AH").Rest(3), "7H", 0.57f },
        // The partner, out of diamonds, can ruff them.
        { new GiveTrumpToPartnerGoal(), Spades().Hand(0, "8D 7C 8C").Played(0, "AD 9D 7H 10D").Table(0, ""), "8D", 0.99f },
        { new GiveTrumpToPartnerGoal(), Spades().Hand(0, "8D 7C 8C").Played(0, "AD 9D 7H 10D").Table(0, ""), "7C", 0.01f },
    };

    static Deal LateHearts()
    {
        var deal = Spades().Hand(0, "QH JH 8H 7D").Table(0, "");
        for (var trick = 0; trick < 4; trick++)
            deal.Played(0, "8D 9D 10D JD");
        return deal;
    }

    [Theory, MemberData(nameof(Scores), DisableDiscoveryEnumeration = true)]
    public void GoalsScoreCards(PlayGoal goal, Deal deal, string card, float expected) =>
        Assert.Equal(expected, goal.Evaluate(Deal.OneCard(card), ContextOf(deal)), 4);

    [Fact]
    public void AnUnseenAceMakesTheTenUnsafeUnlessThePartnerPlayedIt()
    {
        var goal = new RemainingCardsAnalysisGoal();
        float Score(string table)
        {
            var context = ContextOf(Spades().Hand(2, "10H 7C").Table(0, table).Rest(2));
            return goal.Evaluate(Deal.OneCard("10H"), context);
        }

        Assert.Equal(0.2f, Score("KH 7H"), 4);
        Assert.Equal(1.05f, Score("AH 7H"), 4);
    }

    [Fact]
    public void HighTrumpsAreSavedOnceAnOpponentHasNone()
    {
        var context = ContextOf(Spades().Hand(0, "9S 7S AD").Played(0, "AS KD 8S 10S").Table(0, "").Rest(3));
        var goal = new OpponentTrumpDepletionGoal();

        Assert.Equal(2 * 1.3f, goal.GetWeight(context), 4);
        Assert.True(goal.Evaluate(Deal.OneCard("9S"), context) < goal.Evaluate(Deal.OneCard("7S"), context));
        Assert.True(goal.Evaluate(Deal.OneCard("7S"), context) < goal.Evaluate(Deal.OneCard("AD"), context));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(600, true)]
    [InlineData(1100, false)]
    public void PlanningStopsWhenItsTimeIsUp(int millisecondsPerLook, bool looksAtTheTrick)
    {
        var context = ContextOf(Spades().Hand(0, "AH 7D 8D 9D").Table(0, "").Rest(4));
        var score = new MultiTrickPlanningGoal(new SlowClock(millisecondsPerLook)).Evaluate(Deal.OneCard("AH"), context);
        Assert.Equal(looksAtTheTrick, score != ScoreHelper.Medium);
    }

    sealed class SlowClock(int millisecondsPerLook) : TimeProvider
    {
        long _now;

        public override long TimestampFrequency => 1000;

        public override long GetTimestamp() => _now += millisecondsPerLook;
    }
}
