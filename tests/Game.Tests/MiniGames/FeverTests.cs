using Harbinet.Home;
using Harbinet.MiniGames;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.MiniGames;

public sealed class FeverTests
{
    [Fact]
    public void TheFeverIsNoticedByAMachineThatSleptOverItsStart()
    {
        using var rig = new GameRig(new() { Coins = 1_000_000, Player = static player => player.Data.Set("tableUnlockPoints", 400) });
        var fever = ServiceLocator.CoinsFeverDataModel;
        Assert.False(fever.IsEventRunning.CurrentValue);
        rig.Skip(new DateTime(2027, 3, 13, 8, 0, 0, DateTimeKind.Utc) - rig.Server.Now);
        rig.Run(5);
        rig.RunUntil(() => rig.Scene == "HomePanel", within: 60, rig.Back);
        rig.RunUntil(() => fever.IsEventRunning.CurrentValue, within: 15);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheFeverIsNoticedThoughItsNewsWentPastWithTheLineDownAndStaysThoughItIsAskedForInVain()
    {
        using var rig = new GameRig(new() { Coins = 1_000_000, Player = static player => player.Data.Set("tableUnlockPoints", 400) });
        var isRunning = ServiceLocator.CoinsFeverDataModel.IsEventRunning;
        rig.Line.Cut();
        rig.OnServer(static player => player.Wallet.Grant([new() { id = "coinsFever.gift.1h", amount = 1 }], "test"));
        rig.RunUntil(() => isRunning.CurrentValue, within: 20);

        rig.Line.Copies = static message => message.Name == "CoinsFever_GetData" ? 0 : 1;
        rig.Line.Cut();
        rig.Run(60, MatchRoad.LongFrame);
        Assert.True(isRunning.CurrentValue);
    }

    /// <summary>Otherwise an open chooser would go on promising the fever's coins.</summary>
    [Fact]
    public void ThePrizesOfAnOpenChooserAreTheUsualOnesAfterTheFever()
    {
        using var rig = new GameRig(new()
        {
            Coins = 1_000_000, Player = static player => player.Data.Set("tableUnlockPoints", 400),
            Now = new DateTime(2027, 3, 13, 9, 0, 0, DateTimeKind.Utc),
        });
        rig.Open("ChooseTableBundlePanel");
        rig.Run(4);
        var during = Prizes();
        rig.Skip(TimeSpan.FromSeconds(rig.Active<CoinsFeverTimerController>().Single().GetComponent<TimerController>()!.TotalSeconds));
        rig.Run(3);
        var after = Prizes();
        Assert.NotEqual(during, after);
        rig.Open("HomePanel");
        rig.Open("ChooseTableBundlePanel");
        rig.Run(4);
        Assert.Equal(Prizes(), after);

        string[] Prizes() => [.. rig.Active<ChooseTableButtonVisualHandler>().Select(static card => card.jackpotText.Text!)];
    }

    /// <summary>From one match to the next, the player passes no screen that asks for the event again.</summary>
    [Fact]
    public void ARematchAfterTheFeverPromisesTheUsualPrize()
    {
        using var rig = new GameRig(new()
        {
            Player = static player => player.Data.Set("tableUnlockPoints", 400),
            Now = new DateTime(2027, 3, 13, 23, 0, 0, DateTimeKind.Utc),
        });
        rig.Open("SettingsPanel");
        Assert.NotEqual(0, Increase());
        rig.Skip(TimeSpan.FromHours(1));
        rig.Run(1);
        Assert.Equal(0, Increase());

        static long Increase() =>
            ServiceLocator.CoinsFeverDataModel.CalculateCoinsFeverIncrease(ServiceLocator.GameTableCollection.Get("ZIVAZO_4")!);
    }
}
