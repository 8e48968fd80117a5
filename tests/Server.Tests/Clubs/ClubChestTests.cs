using Harbinet.Club;
using Harbinet.Server.Clubs;
using Harbinet.Server.Restaurant;
using Harbinet.Sorvel.Clubs;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Clubs;

public sealed class ClubChestTests : IDisposable
{
    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    // A Tuesday without a fire.
    readonly LocalServer server = new(start: new DateTime(2027, 3, 9, 18, 0, 0, DateTimeKind.Utc));

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void AVictoryGivesAPointAndOneOfTheLessonOrOfNoClubNone()
    {
        var (ann, ben) = (server.NewMember(), server.NewMember());
        ann.Found("Winners");
        Assert.Equal(1, new CleanMatchPrize(server.Play(ann, "ZIVAZO_1").win).ClubChestPoints);
        Assert.Equal(0, new CleanMatchPrize(server.Play(ann, "ZIVAZO_1", MatchResult.Lost).lose).ClubChestPoints);
        Assert.Equal(0, new CleanMatchPrize(server.Play(ben, "ZIVAZO_1").win).ClubChestPoints);
        Assert.Equal((1, 1, 1L), Standing(ann));
    }

    [Fact]
    public void ThresholdsAreForEachMemberAndWhoeverLeavesLowersNone()
    {
        var (ann, ben) = (server.NewMember(), server.NewMember());
        var club = ann.Found("Counted");
        ben.Join(club);
        server.Advance(Week);
        Score(ann, 5);
        Assert.Equal((5, 5, 2L), Standing(ann));
        Assert.False(Open(ann).operationCompleted);

        Score(ben, 2);
        ben.LeaveClub();
        Assert.Equal((7, 5, 2L), Standing(ann));
        Assert.Equal([5, 2], Read(ann).leaderboard.ownerRecords.Select(static record => record.score));
        Assert.Equal("", Read(ann).leaderboard.ownerRecords[^1].ownerId);
    }

    [Fact]
    public void WhoComesFromAnotherClubWaitsForMonday()
    {
        var (ann, ben, cat) = (server.NewMember(), server.NewMember(), server.NewMember());
        var club = ann.Found("Home");
        ben.Found("Away");
        Score(ben, 1);
        ben.LeaveClub();
        ben.Join(club);
        cat.Join(club);
        Score(ben, 1);
        Score(ann, 2);

        var seen = Read(ben);
        Assert.False(seen.contribution.currentWeek!.paticipateInChest);
        Assert.Equal((2, 1L), (seen.leaderboard.ownerRecords.Sum(static record => record.score), seen.chestParticipatingMembers));
        Assert.Equal(-1, Assert.Single(seen.leaderboard.ownerRecords, record => record.ownerId == ben.Id).score);

        Score(cat, 1);
        Assert.Equal(2L, Read(ann).chestParticipatingMembers);
        server.Advance(Week);
        Assert.True(Read(ben).contribution.currentWeek!.paticipateInChest);
        Assert.Equal(3L, Read(ben).chestParticipatingMembers);
    }

    [Fact]
    public void ANewcomersFirstVictoryTakesNoLevelAway()
    {
        var (ann, ben, cat) = (server.NewMember(), server.NewMember(), server.NewMember());
        var club = ann.Found("Growing");
        Score(ann, 9);
        ben.Join(club);
        Score(ben, 1);
        Assert.Equal((16, 9, 2L), Standing(ann));
        Score(ben, 1);
        cat.Join(club);
        Score(cat, 1);
        Assert.Equal((24, 9, 3L), Standing(ann));
        server.Advance(Week);
        Assert.Equal([1, 1, 1], ((Robot[])[ann, ben, cat]).Select(member => Open(member).clubChestSegment));
    }

    [Fact]
    public void AnOldChestIsOpenedOnceHoweverLongAgoItWasFilled()
    {
        var ann = server.NewMember();
        ann.Found("Patient");
        Score(ann, 9);
        Assert.False(Open(ann).operationCompleted);
        server.Advance(5 * Week);
        server.Restart();

        Assert.Equal(
            (9, true), (Read(ann).contribution.previousWeek!.totalContribution, Read(ann).contribution.previousWeek!.paticipateInChest));
        Assert.Equal("false", ann.Data["previousClubChestRedeemed"]);
        var coins = ann.Balances["coins"];
        var chest = Open(ann);
        Assert.Equal((true, 1, coins + server.Amount("prizes", "clubChest2")),
            (chest.operationCompleted, chest.clubChestSegment, ann.Balances["coins"]));
        Assert.Equal("true", ann.Data["previousClubChestRedeemed"]);
        Assert.False(Open(ann).operationCompleted);
        Assert.Equal(coins + server.Amount("prizes", "clubChest2"), ann.Balances["coins"]);
    }

    [Fact]
    public void ChestsThatWaitOutlastTheVictoriesOfLaterWeeks()
    {
        var ann = server.NewMember();
        ann.Found("Busy");
        // The second week reaches no level.
        foreach (var victories in (int[])[3, 1, 9, 1])
        {
            Score(ann, victories);
            server.Advance(Week);
        }

        Score(ann, 1);
        var coins = ann.Coins;
        foreach (var waiting in (int[])[3, 9])
            Assert.Equal((waiting, true), (Read(ann).contribution.previousWeek!.totalContribution, Open(ann).operationCompleted));
        Assert.Equal((false, coins + server.Amount("prizes", "clubChest1") + server.Amount("prizes", "clubChest2")),
            (Open(ann).operationCompleted, ann.Coins));
    }

    [Fact]
    public void AFullChestIsOpenedAtOnceStaysFullAndIsntPaidAgain()
    {
        var (ann, ben) = (server.NewMember(), server.NewMember());
        var club = ann.Found("Eager");
        Score(ann, 30);
        ben.Join(club);
        Score(ben, 1);
        Assert.Equal((30, 30, 1L), Standing(ann));
        Assert.False(Open(ben).operationCompleted);

        Assert.Equal((true, 1L), (Open(ann).operationCompleted, Read(ann).chestParticipatingMembers));
        Assert.Equal("true", ann.Data["currentClubChestRedeemed"]);
        server.Advance(Week);
        Read(ann);
        Assert.Equal(("true", "false"), (ann.Data["previousClubChestRedeemed"], ann.Data["currentClubChestRedeemed"]));
        Assert.False(Open(ann).operationCompleted);
    }

    [Fact]
    public void HoppingToAnotherClubOpensNoSecondChestAndTheLeagueIsThatOfTheStart()
    {
        var (ann, ben) = (server.NewMember(), server.NewMember());
        var rich = ben.Found("Rich");
        Score(ben, 30);
        var club = ann.Found("Poor");
        Score(ann, 3);
        server.Run(core =>
        {
            var clubs = core.Feature<ClubRegister>();
            var state = clubs.Find(club)!;
            state.Logo = state.Logo with { league = 4 };
            clubs.Save(state);
        });
        server.Advance(Week);
        var coins = ann.Balances["coins"];
        Assert.True(Open(ann).operationCompleted);
        Assert.Equal(coins + server.Amount("prizes", "clubChest1"), ann.Balances["coins"]);
        ann.LeaveClub();
        ann.Join(rich);
        Assert.False(Open(ann).operationCompleted);
    }

    /// <summary>Last week's chest waits, and this week's does once it is full.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoIsNoLongerInTheClubHasGotTheChestsThatWaited(bool isRemoved)
    {
        var (ann, ben) = (server.NewMember(), server.NewMember());
        var club = ann.Found("Generous");
        ben.Join(club);
        server.Advance(Week);
        foreach (var each in (Robot[])[ann, ben])
            Score(each, 30);
        server.Advance(Week);
        var (before, lastWeeks) = (ben.Coins, Open(ann).rewards.Single(static reward => reward.id == "currency.coins").amount);
        foreach (var each in (Robot[])[ann, ben])
            Score(each, 30);
        Assert.True(isRemoved
            ? ann.Call<ClubsOperationResponse>(ClubsCalls.Kick, new { clubId = club, userId = ben.Id }).OperationCompleted
            : ben.Call<ClubsOperationResponse>(ClubsCalls.Leave).OperationCompleted);
        Assert.Equal(before + 2 * lastWeeks, ben.Coins);
        ben.Join(club);
        Assert.False(Open(ben).operationCompleted);
    }

    [Fact]
    public void TheClubChestsHappyHourDoublesTheVictory()
    {
        var ann = server.NewMember();
        ann.Found("On fire");
        var begun = server.Run(core => core.Feature<Calendar>().At("fire").Start);
        server.Advance(begun.AddDays(begun > server.Now ? 0 : 3).AddHours(1) - server.Now);
        Assert.Equal(2, new CleanMatchPrize(server.Play(ann, "ZIVAZO_1").win).ClubChestPoints);
    }

    [Fact]
    public void AChestWhoseAnswerWasLostIsPaidOnce()
    {
        var ann = server.NewMember();
        ann.Found("Cut off");
        Score(ann, 30);
        var coins = ann.Balances["coins"];
        var first = ann.Try("ClubChest_Redeem", id: "lost").Answer<ClubChestRedeemResponse>();
        server.Restart();
        var again = ann.Try("ClubChest_Redeem", id: "lost").Answer<ClubChestRedeemResponse>();
        Assert.Equal((true, true), (first.operationCompleted, again.operationCompleted));
        Assert.Equal(coins + first.rewards.First(static reward => reward.id == "currency.coins").amount, ann.Balances["coins"]);
    }

    [Fact]
    public void ClubsAreRankedByTheDishesOfTheirMembers()
    {
        var (ann, ben) = (server.NewMember(), server.NewMember());
        var (first, second) = (ann.Found("Cooks"), ben.Found("Bakers"));
        server.Run(core =>
        {
            core.Raise(new DishCollected(core.Player(ann.Id), "brasserie", 2, 0));
            core.Raise(new DishCollected(core.Player(ben.Id), "brasserie", 5, 0));
        });
        Assert.Equal([(1, second, 5L), (2, first, 2L)],
            ann.Call<Club_LeaderboardDishesEventDataOutput>("Club_LeaderboardDishes")
                .Entries.Select(static club => (club.rank, club.id, club.dishes)));
    }

    static ClubChestContributionResponse Read(Robot robot) => robot.Call<ClubChestContributionResponse>(ClubChestContributionRequest.Call);

    static ClubChestRedeemResponse Open(Robot robot) => robot.Call<ClubChestRedeemResponse>("ClubChest_Redeem");

    static (int Total, int Own, long Members) Standing(Robot robot)
    {
        var answer = Read(robot);
        return (answer.leaderboard.ownerRecords.Sum(static record => record.score),
            answer.contribution.currentWeek!.yourContribution, answer.chestParticipatingMembers);
    }

    void Score(Robot robot, int victories)
    {
        server.Run(core => core.Player(robot.Id).Wallet.Grant([Amounts.Reward(ClubChests.Point, victories)], because: "test"));
        server.Pump();
    }
}
