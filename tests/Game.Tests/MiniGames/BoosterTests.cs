using com.Harbinet.Layout;
using Harbinet.Home;
using Harbinet.Server.Tables;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.MiniGames;

/// <summary>What lands on the cards of the chooser while coins are in a fever.</summary>
public sealed class BoosterTests : IDisposable
{
    readonly GameRig rig = new(new()
    {
        // A Saturday.
        Now = new(2027, 3, 13, 9, 0, 0, DateTimeKind.Utc),
        Coins = 500_000,
        Player = static player =>
        {
            player.Data.Set(UnlockPoints.Key, 300);
            player.Wallet.Add("DoubleMatchCoins", 1, "test");
            player.Wallet.Add("tokens", 50, "test");
            HomeRig.OpenTableChests(player, 5);
        },
    });

    readonly List<string> landed = [];

    public void Dispose() => rig.Dispose();

    [Fact]
    public void BoostersLandOneAfterTheOtherAndOnceInAVisit()
    {
        OpenTheChooser();
        rig.Run(8);
        Assert.Equal(["ZIVAZO_4 +380", "ZIVAZO_4 x2"], landed);
        Move(1);
        rig.Run(8);
        Move(-1);
        rig.Run(8);
        Assert.Equal(["ZIVAZO_4 +380", "ZIVAZO_4 x2", "ZIVAZO_5 +760", "ZIVAZO_5 x2"], landed);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void OnlyTheTableWhereThePlayerRestsGetsThem()
    {
        OpenTheChooser();
        for (var step = 0; step < 3; step++)
        {
            rig.Run(0.6);
            Move(-1);
        }

        rig.Run(8);
        Assert.Equal(["ZIVAZO_1 +40", "ZIVAZO_1 x2"], landed);
    }

    [Fact]
    public void CardsThatAreNewKeepTheRaisedPrize()
    {
        OpenTheChooser();
        rig.Open("CoinsFeverStartInfoPopup");
        rig.Run(8);
        Assert.Empty(landed);
        rig.Back();
        rig.Run(8);
        Assert.Equal(2, landed.Count);

        var before = Jackpot();
        GoToTheChooser();
        rig.Run(1);
        Assert.Equal(before, Jackpot());

        static string Jackpot() =>
            SceneManager.ActiveScene.Find("ZIVAZO_4")!.GetComponentInChildren<ChooseTableButtonVisualHandler>()!.jackpotText.Text;
    }

    void OpenTheChooser()
    {
        rig.WaitFor("CoinsFeverStartInfoPopup", within: 10);
        rig.Back();
        rig.WaitFor("HomePanel", within: 5);
        ServiceLocator.ChooserEvents.CoinFeverAppliedEvent.Subscribe((table, increase) => landed.Add($"{table} +{increase}"));
        ServiceLocator.ChooserEvents.CoinBoosterAppliedEvent.Subscribe(table => landed.Add($"{table} x2"));
        GoToTheChooser();
        rig.WaitFor("ChooseTableBundlePanel", within: 5);
    }

    static void GoToTheChooser() =>
        ServiceLocator.NavigationSystem.EnqueueNavigation("ChooseTablePanel", new ChooseTableSceneContext("ZIVAZO_4"));

    static void Move(int by)
    {
        var list = SceneManager.ActiveScene.FindComponent<SnappedScroll>()!;
        _ = by > 0 ? list.NextScreen(instant: false) : list.PreviousScreen(instant: false);
    }
}
