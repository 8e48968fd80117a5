using System.Globalization;
using System.Text.Json.Nodes;
using Harbinet.Ads;
using Harbinet.Analytics;
using Harbinet.ApiClient;
using Harbinet.Engine;
using Harbinet.PopupToolbox;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Server.Analytics;
using Harbinet.Sorvel.CloudMessages;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Analytics;

public sealed class WebServiceTests
{
    [Theory]
    [InlineData("2027-03-01T23:30", null, null, true)]
    [InlineData("2027-03-01T00:00", null, null, true)]
    [InlineData("2027-03-08T00:00", null, null, false)]
    [InlineData("2027-03-02T01:00", "22:00-02:00", null, true)]
    [InlineData("2027-03-02T12:00", "22:00-02:00,11:00-13:00", null, false)]
    [InlineData("2027-03-02T08:00", "08:00-08:00", null, false)]
    [InlineData("2027-03-05T12:00", null, "mon,fri", true)]
    [InlineData("2027-03-06T12:00", null, "mon,fri", false)]
    public void APopupIsActiveWithinItsDatesHoursAndDays(string moment, string? hours, string? days, bool isActive)
    {
        var time = hours?.Split(',').Select(range => new TimeInterval(range[..5], range[6..])).ToArray();
        var interval =
            new Interval { from = "2027-03-01T00:00:00Z", to = "2027-03-08T00:00:00Z", time = time, weekDays = days?.Split(',') };
        Assert.Equal(isActive, interval.Contains(DateTime.Parse(moment, CultureInfo.InvariantCulture)));
    }

    [Fact]
    public void PopupsAreFetchedOnceAndOnlyTheOwnPushTargetIsStored()
    {
        using var rig = new GameRig(new()
        {
            Server = server => server.Catalogue.Edit("popups", popups => popups["Test"] = JsonNode.Parse("""[{"title":"Hello"}]"""))
        });
        T Await<T>(T task) where T : Task
        {
            rig.RunUntil(() => task.IsCompleted);
            return task;
        }

        var client = PopupToolboxClient.ForOurServer("en");
        var first = Await(client.Fetch("Test", new(isSpender: false))).Result;
        Assert.Equal("Hello", Assert.Single(first).title);
        Assert.Same(first, Await(client.Fetch("Test", new(isSpender: false))).Result);
        Assert.NotSame(first, Await(client.Fetch("Test")).Result);

        var messages = Services.Get<ISorvelCloudMessages>();
        Await(messages.SendToken(rig.UserId, "push-me")).Wait();
        Assert.Equal("push-me", rig.OnServer(player => player.Record<PushTarget>().tokens)[0]);
        // Nobody writes another's target.
        Assert.Equal(CallFailure.Forbidden, StatusOf(Await(messages.SendPlayerData(rig.Server.NewRobot().Id, "Ann", "en", ""))));

        static long StatusOf(Task failed) => Assert.IsType<HttpErrorException>(failed.Exception?.InnerException).ResponseCode;
    }

    [Fact]
    public void ALinkAtLaunchSetsChannelAndCampaignForGood()
    {
        using var rig = new GameRig();
        Assert.Equal("notSet", Services.Get<IAttributionService>().LatestAcquisitionChannel);
        rig.Relaunch(() => Application.LaunchLink = "zivazo://invite?af_status=Organic&campaign=spring%20fair");
        rig.Relaunch();
        var attribution = Services.Get<IAttributionService>();
        Assert.Equal(("Organic", "spring fair"), (attribution.LatestAcquisitionChannel, attribution.LatestAcquisitionCampaign));
    }

    [Fact]
    public void EachServiceHearsAMilestoneInItsOwnWordsUntilOneThrows()
    {
        World.Reset();
        var mobile = new MobileAnalytics();
        var social = new OutsideService("social");
        var heard = new List<string>();
        var wrapper = new AnalyticsWrapper();
        _ = (new CloudAnalyticsImplementation(mobile, wrapper), new FacebookAnalyticsImplementation(social, wrapper));
        mobile.Told += heard.Add;
        social.Told += heard.Add;

        wrapper.Invite();
        wrapper.DivisionChanged(3, direction: 0);
        wrapper.AchievedLevel(3);
        mobile.Told += _ => throw new InvalidOperationException();
        wrapper.PurchasePrice(5);
        Assert.Equal(["share", "Invite", "level_up level=3", "fb_mobile_level_achieved fb_level=3",
            "purchase_medium_from_5_to_40 hb_purchase_price=5"], heard);
    }
}
