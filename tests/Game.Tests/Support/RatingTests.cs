using Harbinet.Support;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;

namespace Harbinet.Tests.Support;

public sealed class RatingTests
{
    /// <summary>The game is killed between the vote and the gift.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(1)]
    public void TheGiftIsPaidOnceThoughTheGameIsKilledBeforeIt(int stars)
    {
        using var rig = new GameRig(new() { MeetsRating = true });
        rig.WaitFor("HomePanel");
        var player = rig.UserId;
        WinTen(rig);
        rig.Relaunch();
        rig.WaitFor(RateUsV2PopupSceneController.SceneName);
        rig.Click("yes");
        rig.Run(0.6);
        // What comes over it makes nobody say yes again.
        rig.Open("NewsPopup");
        rig.Back();
        rig.Run(0.6);
        // The hand moves a little during the click.
        rig.Drag($"star-{stars}", new(12, 0));
        rig.RunUntil(() => ServiceLocator.RateUsV2DataModel.LastNotification!.State == RatingState.ShouldRedeem);
        rig.Kill();
        var coins = Coins() + rig.Server.Amount("prizes", "ratingGift", "coins");
        rig.Launch();
        rig.WaitFor("ChestV3Panel");
        Assert.Equal(coins, Coins());
        rig.Relaunch();
        rig.Run(5);
        Assert.Equal((coins, "HomePanel"), (Coins(), rig.Scene));
        Assert.Empty(rig.Errors);

        long Coins() => rig.Server.Run(core => core.Player(player).Wallet.Balance("coins"));
    }

    [Fact]
    public void WhoClosesThePromptIsLeftInPeace()
    {
        using var rig = new GameRig(new() { MeetsRating = true });
        rig.WaitFor("HomePanel");
        WinTen(rig);
        rig.Relaunch();
        rig.WaitFor(RateUsV2PopupSceneController.SceneName);
        rig.Back();
        rig.WaitFor("HomePanel");
        Assert.Equal(RatingState.WaitingTrigger, ServiceLocator.RateUsV2DataModel.LastNotification!.State);
        rig.Run(3);
        Assert.Equal("HomePanel", rig.Scene);
    }

    [Fact]
    public void TheOlderPromptLeavesOpenWhatLiesBelowIt()
    {
        using var rig = new GameRig();
        rig.Open("SettingsPanel");
        rig.Open(RateUsPopupController.SceneName);
        rig.Run(2);
        rig.Drag("star-2", new(330, 0));
        rig.Run(3);
        Assert.Equal("SettingsPanel", rig.Scene);
    }

    static void WinTen(GameRig rig)
    {
        rig.Server.Command("admin", rig.UserId, "on");
        var robot = rig.NewTwin();
        for (var match = 0; match < 10; match++)
        {
            robot.Call("Match_Start", new StartMatchEventDataInput { matchConfigKey = "ZIVAZO_1", matchId = "test", tableMultiplier = 1 });
            robot.Call("Match_End", new EndMatchEventDataInput<CloudOpsMatchResult>
            {
                matchConfigKey = "ZIVAZO_1", matchId = "test", matchResult = new() { result = MatchResult.Won },
            });
        }

        robot.Leave();
        rig.Server.Command("admin", rig.UserId, "off");
    }
}
