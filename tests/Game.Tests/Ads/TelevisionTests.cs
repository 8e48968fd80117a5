using Harbinet.Ads;
using Harbinet.Robots;
using Harbinet.Tools;

namespace Harbinet.Tests.Ads;

public sealed class TelevisionTests
{
    [Fact]
    public void TheLadderIsClimbedToItsLastStepAndBeginsAgainNextDay()
    {
        using var rig = new GameRig(
            new() { Server = server => server.Catalogue.Edit("videos", videos => videos["videosBeforeTicketOffer"] = 99) });
        rig.Tap("television");
        rig.WaitFor("TelevisionPanel");
        void Expect(string topText) => rig.RunUntil(() => rig.TextOf("top text").Contains(topText), within: 15);
        void Press() => rig.Tap("action");

        foreach (var (videos, minutesToNext) in new[] { (1, 5), (1, 10), (2, 20), (2, 30), (3, 0) })
        {
            for (var left = videos; left > 0; left--)
            {
                Expect(left == 1 ? "One more video" : $"{left} more videos");
                Press();
            }

            Expect("is yours");
            Press();
            Expect(minutesToNext == 0 ? "You have collected" : "short break");
            rig.Skip(TimeSpan.FromMinutes(minutesToNext));
        }

        rig.Skip(TimeSpan.FromDays(1));
        Expect("One more video");
        Assert.False(rig.Shows("step 6"));
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APauseThatBeganOnAnotherDeviceHoldsHereToo(bool sleepsMeanwhile)
    {
        using var rig = new GameRig();
        rig.Run(2);
        if (sleepsMeanwhile)
        {
            rig.Line.IsDown = true;
            rig.Line.Cut();
            WatchElsewhere();
            rig.Line.IsDown = false;
        }
        else
            rig.Relaunch(WatchElsewhere);
        rig.Run(5);
        rig.Click("television");
        rig.WaitFor("TelevisionPanel");
        rig.RunUntil(() => rig.TextOf("top text").Contains("short break"), within: 15);
        rig.Skip(TimeSpan.FromMinutes(5));
        rig.RunUntil(() => rig.TextOf("top text").Contains("One more video"), within: 15);

        void WatchElsewhere()
        {
            var laptop = rig.NewTwin();
            Assert.True(laptop.WatchAndBuy(rig.Server, TelevisionPurchasables.Placement, "televisionWatch"));
            Assert.True(laptop.Buy("televisionStep0"));
        }
    }

    /// <summary>The new day's steps are still on their way. The prize that waited has been paid by itself.</summary>
    [Theory]
    [InlineData("rvSkipTicket", "is yours")]
    [InlineData(TelevisionPurchasables.Progress, "One more video")]
    public void AClickRightAfterANightsSleepBelongsToTheNewDay(string belonging, string text)
    {
        using var rig = new GameRig(new() { Now = new(2027, 3, 10, 23, 59, 50, DateTimeKind.Utc) });
        rig.OnServer(player => player.Wallet.Add(belonging, 1, because: "test"));
        rig.Tap("television");
        rig.WaitFor("TelevisionPanel");
        rig.Run(1);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.3);
        rig.Minimise();
        rig.Line.Cut();
        rig.Skip(TimeSpan.FromSeconds(20));
        rig.Minimise(false);
        rig.Click("action");
        rig.RunUntil(() => rig.TextOf("top text").Contains(text), within: 15);
        Assert.Empty(rig.Errors);
    }
}
