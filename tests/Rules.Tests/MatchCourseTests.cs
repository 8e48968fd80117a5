using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

public class MatchCourseTests
{
    /// <summary>The last pass of the classic game still hands the turn on; that of Coinche doesn't.</summary>
    [Theory]
    [InlineData(GameMode.Zivazo, 8, 9)]
    [InlineData(GameMode.Coinche, 4, 4)]
    public void ADealThatNobodyTakesIsFollowedAtOnceByTheNextSeedAndSeat(GameMode mode, int passes, int turns)
    {
        var course = new MatchCourse(mode, int.MaxValue, 501);
        var starter = course.SeatOnTurn;
        for (var i = 0; i < passes; i++)
            course.Apply(mode == GameMode.Coinche
                ? new JePasseContractCoinche { PlayerId = course.SeatOnTurn }
                : new ContractProposalZivazo { Subscriber = course.SeatOnTurn, isPassed = true });
        Assert.Equal(new DealStart(int.MinValue, (starter + 1) % 4, turns, 0), course.Start);
        Assert.Equal(((starter + 1) % 4, turns + 1, 0), (course.SeatOnTurn, course.Turn, course.MovesOfDeal.Count));
    }

    [Fact]
    public void NobodyPassesOutOfTurn()
    {
        var course = new MatchCourse(GameMode.Coinche, 1, 501);
        Assert.Throws<ArgumentException>(() =>
            course.Apply(new ContractProposalCoinche { Subscriber = (course.SeatOnTurn + 3) % 4, isPassed = true }));
    }
}
