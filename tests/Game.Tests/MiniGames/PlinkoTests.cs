using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.MiniGames;
using Harbinet.Server.Home;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using R3;
using Zivazo;

namespace Harbinet.Tests.MiniGames;

public sealed class PlinkoTests : IDisposable
{
    readonly GameRig rig = new(new()
    {
        Player = static player =>
        {
            player.Data.Set(FirstSteps.Key, "[]");
            player.Data.Set("tableUnlockPoints", 60);
            player.Wallet.Add("plinkoPlay", 9, "test");
        },
    });

    public PlinkoTests()
    {
        ServiceLocator.PlinkoDataModel.SetTutorialDoneRpc();
        rig.Run(1);
        rig.Open(NewPlinkoPanelViewController.SceneName);
        rig.Run(2);
    }

    public void Dispose() => rig.Dispose();

    [Fact]
    public void ADropWaitsForItsAnswerAndNeverShowsThePrizeOfTheLastOne()
    {
        var shown = 0;
        var model = ServiceLocator.PlinkoDataModel;
        using var prizes = model.ObservablePlinkoRewardWon.AsUnitObservable().Merge(model.ObservableCurrencyWon).Subscribe(_ => shown++);
        rig.Click("start 3");
        rig.Run(8);
        Assert.Equal((1, 8), (shown, Balances.Of("plinkoPlay")));

        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Click("start 3");
        rig.Run(8);
        // The ball lies in its slot.
        Assert.Equal((1, false), (shown, CanDrop()));
        rig.Line.IsDown = false;
        rig.RunUntil(CanDrop);
        Assert.Equal((2, 7), (shown, Balances.Of("plinkoPlay")));
        Assert.Equal(rig.ServerCoins(), Balances.Of("coins"));
        Assert.False(ServiceLocator.CgaController.Wait);
    }

    [Fact]
    public void ABoardThatLacksAPointOpensItsChestWithTheNextExperience()
    {
        for (var drop = 0; drop < 9 && rig.Scene == NewPlinkoPanelViewController.SceneName; drop++)
        {
            var data = (NewPlinkoPlayableData)ServiceLocator.PlinkoDataModel.CurrentPlinkoData;
            rig.Click("start 1");
            rig.Run(9);
            Assert.Equal(data.WillCompleteBoard, rig.Scene == "ChestV3Panel");
        }

        Assert.Equal("ChestV3Panel", rig.Scene);
        // The coins fly when the player has seen them.
        Assert.NotNull(ServiceLocator.CgaController.HeldBalance(CurrencyType.Coins));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ABallFallsToTheSlotForWhichItSetsOutHoweverSoonItFollowsTheLast()
    {
        var fall = SceneManager.FindComponent<NewPlinkoPanelViewController>()!.fall;
        for (var drop = 0; drop < 3; drop++)
        {
            rig.RunUntil(CanDrop, frame: 1 / 60.0);
            rig.Click("start 3");
            var slot = fall.Path[^1];
            rig.Run(0.5);
            Assert.Equal(slot, fall.Path[^1]);
        }
    }

    [Fact]
    public void WhoeverLeavesWhileABallFallsGoesOnFromTheNextOne()
    {
        rig.Click("start 2");
        rig.Run(1);
        rig.Back();
        rig.Run(2);
        Assert.Equal(8, Balances.Of("plinkoPlay"));
        rig.Open(NewPlinkoPanelViewController.SceneName);
        rig.Run(2);
        Assert.True(CanDrop());
        var told = ((NewPlinkoPlayableData)ServiceLocator.PlinkoDataModel.CurrentPlinkoData).CurrentBoard.nextPrizeIndex;
        Assert.Equal(told, rig.NewTwin().Call<NewPlinkoBaseDataOutput>("Plinko_GetData").currentBoard.nextPrizeIndex);
        Assert.False(ServiceLocator.CgaController.Wait);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void BoughtBallsAreToldOnce()
    {
        rig.Open(NewPlinkoPanelViewController.SceneName, new NewPlinkoPanelSceneContext { PurchasedBall = 5 });
        Assert.True(AreTold());
        // While they are still being counted up.
        rig.Click("start 3");
        rig.Run(8);
        Assert.Equal("8", Panel().plinkoBallAmount.Text);
        rig.Open("StoreV3Panel");
        rig.Back();
        rig.WaitFor(NewPlinkoPanelViewController.SceneName);
        Assert.False(AreTold());

        static bool AreTold() => Panel().plinkoBallPurchasedText.SceneObject.ActiveInHierarchy;

        static NewPlinkoPanelViewController Panel() => SceneManager.FindComponent<NewPlinkoPanelViewController>()!;
    }

    [Fact]
    public void AtItsEndTheBoardLeavesToThePlayerWhatLiesOverIt()
    {
        rig.Open("NewsPopup");
        rig.Run(1);
        rig.Skip(((NewPlinkoPlayableData)ServiceLocator.PlinkoDataModel.CurrentPlinkoData).PlayableInterval.To - rig.Server.Now);
        rig.Run(5);
        Assert.Equal("NewsPopup", rig.Scene);
        rig.Back();
        rig.RunUntil(() => rig.Scene == "HomePanel", within: 5);
    }

    [Fact]
    public void WhoeverComesBackToTheBoardAfterItsEndIsLedOn()
    {
        rig.Open("StoreV3Panel");
        rig.Skip(((NewPlinkoPlayableData)ServiceLocator.PlinkoDataModel.CurrentPlinkoData).PlayableInterval.To - rig.Server.Now);
        rig.Run(1);
        rig.Back();
        rig.WaitFor("HomePanel", within: 5);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGameThatIsKilledInADropOrOnAChestIsPaidOnce(bool isOnChest)
    {
        do
        {
            rig.Click("start 4");
            rig.Run(isOnChest ? 9 : 0.5);
        }
        while (isOnChest && rig.Scene != "ChestV3Panel");
        var (coins, tokens, balls) = Held();
        rig.Kill();
        rig.Launch();
        rig.Open(NewPlinkoPanelViewController.SceneName);
        rig.Run(2);
        Assert.Equal((coins, tokens, balls), Held());
        Assert.Equal((coins, tokens, balls), (Balances.Of("coins"), Balances.Of("tokens"), Balances.Of("plinkoPlay")));
        Assert.Equal(isOnChest ? 1 : 0, ((NewPlinkoPlayableData)ServiceLocator.PlinkoDataModel.CurrentPlinkoData).CurrentBoard.ID);
        Assert.True(CanDrop());

        (long, long, long) Held() => rig.OnServer(static player =>
            (player.Wallet.Balance("coins"), player.Wallet.Balance("tokens"), player.Wallet.Balance("plinkoPlay")));
    }

    [Fact]
    public void TheHomeFindsTheEventWhenThePlayerHasReachedIt()
    {
        rig.Open("HomePanel");
        rig.OnServer(static player => player.Data.Set("tableUnlockPoints", 10));
        rig.Skip(TimeSpan.FromDays(7));
        rig.Open("StoreV3Panel");
        rig.Open("HomePanel");
        rig.Run(1);
        Assert.False(rig.Active<NewPlinkoSpecialEvent>().Single().IsPlayable);

        rig.Skip(TimeSpan.FromDays(7));
        rig.OnServer(static player => player.Data.Set("tableUnlockPoints", 60));
        rig.Open("StoreV3Panel");
        rig.Open("HomePanel");
        rig.Run(1);
        Assert.True(rig.Active<NewPlinkoSpecialEvent>().Single().IsPlayable);
    }

    bool CanDrop() => rig.Find("start 3").GetComponent<Button>()!.Interactable;
}
