using Harbinet.Ads;
using Harbinet.Server.Home;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Tests.Videos;

public sealed class VideoTests : IDisposable
{
    const string Watch = "televisionWatch";

    readonly LocalServer server = new();
    readonly Robot robot;

    public VideoTests() => robot = server.NewRobot();

    public void Dispose() => server.Dispose();

    [Fact]
    public void OnlyAVideoThatRanItsTimePaysAndOnlyOnce()
    {
        Assert.False(CanEnterVideoTable());
        var view = robot.Call<VideoStartResponse>(VideoCall.Start, new VideoStartRequest("AdvTable"));
        server.Advance(TimeSpan.FromSeconds(view.seconds - 1));
        Assert.False(Finish(view));
        server.Advance(TimeSpan.FromSeconds(1));
        Assert.False(server.NewRobot().Call<VideoFinishResponse>(VideoCall.Finish, new VideoFinishRequest(view.viewId)).granted);

        Assert.True(Finish(view));
        Assert.False(robot.Buy(Watch));
        Assert.True(CanEnterVideoTable());
        Assert.True(Finish(view));
        Assert.False(CanEnterVideoTable());
    }

    [Fact]
    public void AnUnusedCreditSparesTheNextClipUntilItExpires()
    {
        robot.WatchVideo(server, "AdvTable");
        server.Advance(TimeSpan.FromMinutes(14.9));
        var again = robot.Call<VideoStartResponse>(VideoCall.Start, new VideoStartRequest("AdvTable"));
        Assert.Equal((0, true), (again.seconds, Finish(again)));
        server.Advance(TimeSpan.FromMinutes(1));
        Assert.True(CanEnterVideoTable());

        robot.WatchVideo(server, "AdvTable");
        server.Advance(TimeSpan.FromMinutes(16));
        Assert.False(CanEnterVideoTable());
    }

    [Fact]
    public void AClipThatATicketSparesGivesNoSecondCredit()
    {
        server.Give(robot.Id, SkipTicketCall.Currency, 1);
        Consume();
        var spared = robot.Call<VideoStartResponse>(VideoCall.Start, new VideoStartRequest("AdvTable"));
        Assert.Equal((0, true, true, false), (spared.seconds, Finish(spared), CanEnterVideoTable(), CanEnterVideoTable()));
    }

    [Fact]
    public void APlacementIsCappedUntilTheNextDay()
    {
        server.Catalogue.Edit("videos", videos => videos["dailyCaps"]!["AdvTable"] = 1);
        server.Restart();
        robot.WatchVideo(server, "AdvTable");
        Assert.True(CanEnterVideoTable());
        Assert.Equal(VideoCall.Capped, robot.Try(VideoCall.Start, new VideoStartRequest("AdvTable")).Refusal);
        Assert.Equal("unknownPlacement", robot.Try(VideoCall.Start, new VideoStartRequest("*")).Refusal);
        server.Advance(TimeSpan.FromDays(1));
        robot.WatchVideo(server, "AdvTable");
    }

    [Fact]
    public void ATicketIsTakenOnceForACreditAndNotWhileTheSwitchIsOff()
    {
        server.Give(robot.Id, SkipTicketCall.Currency, 2);
        Assert.Equal([AttemptConsumeAction.TicketConsumed, AttemptConsumeAction.TicketConsumed], [Consume(), Consume()]);
        Assert.Equal(1, robot.Balances[SkipTicketCall.Currency]);
        Assert.True(CanEnterVideoTable());

        server.Run(core => core.Feature<FeatureSwitches>().Set(core.Player(robot.Id), "expressTicket", false));
        Assert.Equal(AttemptConsumeAction.TicketNotConsumed, Consume());
        Assert.Equal(1, robot.Balances[SkipTicketCall.Currency]);
    }

    [Fact]
    public void TicketsAreOfferedOnceADayToWhoWatchesMuch()
    {
        Assert.Equal(AttemptConsumeAction.TicketNotConsumed, Consume());
        foreach (var placement in new[] { "AdvTable", "StoreCoins", "BankruptHelper" })
            robot.WatchVideo(server, placement);
        Assert.Equal([AttemptConsumeAction.ShowOffer, AttemptConsumeAction.TicketNotConsumed], [Consume(), Consume()]);
    }

    [Fact]
    public void TheTelevisionKeepsOrderAndCooldownAndBeginsAgainNextDay()
    {
        bool WatchOne()
        {
            robot.WatchVideo(server, TelevisionPurchasables.Placement);
            return robot.Buy(Watch);
        }

        Assert.True(WatchOne());
        Assert.Equal([false, true, false], [robot.Buy("televisionStep1"), robot.Buy("televisionStep0"), WatchOne()]);
        server.Advance(TimeSpan.FromMinutes(5));
        Assert.True(WatchOne());

        // The second step's prize, which was earned and not collected, is paid with the reset.
        var coins = robot.Coins;
        server.Advance(TimeSpan.FromDays(3));
        Assert.False(robot.Buy("televisionStep0"));
        robot.Call("Currency_EnsureReset");
        Assert.Equal((0, coins + server.Amount("videos", "television", "1")), (robot.Balances["televisionWatch"], robot.Coins));
        Assert.True(WatchOne());
        Assert.True(robot.Buy("televisionStep0"));
        var steps = robot.Call<GetActivePurchasablesResponse>("Purchasing_GetActivePurchasables",
            new { tags = new[] { "TelevisionStep" }, includeExpired = true, nextScheduling = "24h" });
        Assert.Equal([0, 1, 1, 1, 1], steps.purchasables!.Select(step => step.remaining));
    }

    bool Finish(VideoStartResponse view) => robot.Call<VideoFinishResponse>(VideoCall.Finish, new VideoFinishRequest(view.viewId)).granted;

    AttemptConsumeAction Consume() => robot.Call<AttemptConsumeTicketResponse>(SkipTicketCall.Consume).Action;

    bool CanEnterVideoTable() =>
        robot.Call<StartMatchEventDataOutput>(
            "Match_Start", new { matchConfigKey = "VIDEO_ZIVAZO", matchId = Guid.NewGuid(), tableMultiplier = 1 }).confirm;
}
