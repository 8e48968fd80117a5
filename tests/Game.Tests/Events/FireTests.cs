using Harbinet.Events;
using Harbinet.Server.Tables;
using Harbinet.Tests.Home;
using Harbinet.Tests.Store;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.Rules;
using Harbinet.Zivazo.InsufficientFunds;
using Zivazo;

namespace Harbinet.Tests.Events;

public sealed class FireTests
{
    static readonly DateTime Noon = new(2027, 3, 13, 12, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void AMatchOnFireIsPromisedAndPaidWithItsBonusAndADefeatPutsTheFireOut()
    {
        using var rig = Burning(streak: 3);

        rig.ChooseTable("ZIVAZO_1");
        rig.WaitFor("WaitingRoomPanel");
        Assert.Contains("250", SceneManager.FindComponent<WaitingRoomUI>()!.jackpotText.Text);
        rig.PlayToTheEnd();
        var won = SceneManager.FindComponent<MatchSceneController>()!.MatchState.GetMatchResult(0) == MatchResult.Won;

        Assert.Equal((won ? 1150 : 900, won ? "4" : "0"),
            (rig.ServerCoins(), rig.OnServer(static player => player.Data.Text("shortEventWinStreak"))));
        if (!won)
            rig.PressAtTheTable("continue");
        Assert.Equal(!won, SceneManager.FindComponent<CoinsEventStatusGainedEndMatch>() is not null);
        rig.PressAtTheTable("lobby");
        rig.RunUntil(static () => ServiceLocator.NavigationSystem.IsUserNavigationOpen);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AMatchThatIsRefusedLeavesTheFireBurning()
    {
        using var rig = Burning(streak: 3);
        // The table closes while others are looked for.
        rig.Skip(Noon.AddHours(10).AddSeconds(-2) - rig.Server.Now);
        rig.ChooseTable("TIMED_ELITE_ZIVAZO");
        rig.WaitFor("WaitingRoomPanel");
        rig.WaitFor("HomePanel");
        Assert.True(ServiceLocator.ShortEventDataGetter.FireBonus > 0);
    }

    /// <summary>It has no stake, so the fire pays nothing there.</summary>
    [Fact]
    public void TheTableOfVideosPromisesNothingOfTheFireWhenAnOfferOpensIt()
    {
        using var rig = Burning(streak: 3);
        rig.ChooseTable("VIDEO_ZIVAZO");
        rig.WaitFor("HomeOfferPopup");
        rig.Run(0.5);
        rig.PayFor("tableVideoCoins");
        rig.WaitFor("WaitingRoomPanel");
        Assert.Contains("150 ", SceneManager.FindComponent<WaitingRoomUI>()!.jackpotText.Text);
    }

    /// <summary>Whoever has opened it in the club, for one, comes back there, and not home.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheFiresExplanationLeavesWithItForWhereItWasOpened(bool isOfferOpen)
    {
        using var rig = Burning(streak: 3);
        rig.Open("SettingsPanel");
        var fire = ServiceLocator.ShortEventDataGetter.RunningFire!;
        rig.Open(ShortEventPopupController.SceneName, ShortEventPopupContext.OfFire(rig.Scene, fire));
        rig.Run(4);
        if (isOfferOpen)
            rig.Tap("extend-fire");
        rig.Skip(fire.PlayInterval.To - rig.Server.Now);
        rig.Run(5);
        Assert.Equal("SettingsPanel", rig.Scene);
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public void MoreTimeIsSoldToAFireThatBurns(int streak, bool isOffered)
    {
        using var rig = Burning(streak);
        rig.Open(ShortEventPopupController.SceneName,
            ShortEventPopupContext.OfFire("HomePanel", ServiceLocator.ShortEventDataGetter.RunningFire));
        rig.Run(4);
        Assert.Equal(isOffered, rig.Shows("extend-fire"));
    }

    [Fact]
    public void WhoeverLacksTheTokensForMoreTimeIsHelped()
    {
        using var rig = Burning(streak: 3);
        rig.Open(ShortEventPopupController.SceneName,
            ShortEventPopupContext.OfFire("HomePanel", ServiceLocator.ShortEventDataGetter.RunningFire));
        rig.Run(4);
        rig.Tap("extend-fire");
        rig.Tap("buy");
        rig.WaitFor(ActionDeniedCurrency.SceneName);
    }

    [Fact]
    public void TheFlameComesAndGoesOnAHomeThatNobodyTouches()
    {
        using var rig = new GameRig(
            new() { Now = Noon.AddHours(-6).AddSeconds(-20), Player = static player => player.Data.Set(UnlockPoints.Key, 20) });
        rig.Run(5);
        Assert.False(IsShown());

        rig.Run(20);
        Assert.True(IsShown());
        rig.Skip(TimeSpan.FromHours(6));
        rig.Run(2);
        Assert.NotNull(ServiceLocator.ShortEventDataGetter.RunningFire);
        rig.Skip(TimeSpan.FromHours(12));
        rig.Run(2);
        Assert.False(IsShown());

        // After the last of its windows the next event is fetched.
        rig.Skip(TimeSpan.FromHours(24));
        rig.Run(8);
        Assert.Equal(Noon.AddDays(3), ServiceLocator.ShortEventDataGetter.GetEvents()[0].PlayInterval.From);
        Assert.Empty(rig.Errors);

        bool IsShown() => rig.Shows("fire") && SceneManager.FindObject("fire")!.Transform.GetChild(0).SceneObject.ActiveInHierarchy;
    }

    /// <summary>An hour after it began.</summary>
    static GameRig Burning(int streak) => new(new()
    {
        Size = (540, 960), Coins = 1000, Now = Noon.AddHours(1),
        Player = player =>
        {
            player.Data.Set(UnlockPoints.Key, 20);
            player.Data.Set("shortEventWinStreak", streak);
        },
    });
}
