using Harbinet.Support;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Support;

public sealed class RatingTests : IDisposable
{
    readonly LocalServer server = new();
    readonly Robot robot;

    public RatingTests()
    {
        robot = server.NewRobot();
        server.Run(core => core.Player(robot.Id).Wallet.Add("coins", 100_000, "test"));
    }

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void AnExperimentThatWasTakenOutKeepsNobodyOut()
    {
        server.Catalogue.Edit("experiments", static file => file.AsObject().Clear());
        server.Restart();
        Assert.Equal("WaitingTrigger", Opened().state);
    }

    [Theory]
    [InlineData(2, "WaitingTrigger", "ShouldVoteNoRedeem")]
    [InlineData(5, "Disabled", "Disabled")]
    public void TheGiftComesOnceWhateverTheStars(int stars, string afterwards, string aMonthLater)
    {
        Win(9);
        Assert.Equal("WaitingTrigger", Opened().state);
        Win(1);
        var pushed = Assert.Single(robot.Pushes<RateUsV2Notification>(NotificationCodeId.RateUs));
        Assert.Equal(("ShouldVoteAndRedeem", "wins", 0), (pushed.state, pushed.triggerId, pushed.iteration));
        Assert.Equal("noSuchRating", robot.Try("Rating_RegisterUserAction", new { stars = 6 }).Refusal);
        Assert.Equal("ShouldRedeem", Vote(stars));
        Assert.Equal("ShouldRedeem", Vote(0));

        server.Restart();
        server.RunUntil(() => robot.IsConnected);
        Assert.Equal("ShouldRedeem", Opened().state);
        var before = robot.Coins;
        var paid = robot.Call<RedeemResponse>("Rating_Redeem");
        Assert.Equal((before + server.Amount("prizes", "ratingGift", "coins"), afterwards), (robot.Coins, paid.nextState.state));
        Assert.Equal("nothingToRedeem", robot.Try("Rating_Redeem").Refusal);
        server.Advance(TimeSpan.FromDays(31));
        server.RunUntil(() => robot.IsConnected);
        Assert.Equal(aMonthLater, Opened().state);
        Assert.Contains($"{stars} stars: 1", server.Command("ratings"));
    }

    [Fact]
    public void WhoNeverVotesIsAskedThreeTimes()
    {
        for (var prompt = 0; prompt < 3; prompt++)
        {
            Win(10);
            Assert.Equal(("ShouldVoteAndRedeem", prompt), (Opened().state, Opened().iteration));
            Assert.Equal(prompt < 2 ? "WaitingTrigger" : "Disabled", Vote(0));
            Win(10);
            Assert.NotEqual("ShouldVoteAndRedeem", Opened().state);
            server.Advance(TimeSpan.FromDays(7));
            server.RunUntil(() => robot.IsConnected);
        }
    }

    /// <summary>Whoever has moved here brings along what came once for life.</summary>
    [Theory]
    [InlineData(false, "ShouldVoteNoRedeem")]
    [InlineData(true, "Disabled")]
    public void AGiftThatCameOnAnEarlierServerIsNotPromisedAgain(bool hasVoted, string state)
    {
        Win(10);
        if (hasVoted)
            Vote(5);
        server.Run(core => core.Player(robot.Id).Once("ratingGift"));
        Assert.Equal(state, Opened().state);
    }

    string Vote(int stars) => robot.Call<RegisterActionResponse>("Rating_RegisterUserAction", new { stars }).nextState.state;

    RateUsV2Notification Opened() => robot.Call<Opening>("openapp").rating;

    void Win(int matches)
    {
        server.Command("admin", robot.Id, "on");
        for (var match = 0; match < matches; match++)
        {
            robot.Call("Match_Start", new StartMatchEventDataInput { matchConfigKey = "ZIVAZO_1", matchId = "test", tableMultiplier = 1 });
            robot.Call("Match_End", new EndMatchEventDataInput<CloudOpsMatchResult>
            {
                matchConfigKey = "ZIVAZO_1", matchId = "test", matchResult = new() { result = MatchResult.Won },
            });
        }
    }

    sealed record Opening(RateUsV2Notification rating);
}
