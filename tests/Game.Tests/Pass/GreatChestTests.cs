using Harbinet.App;
using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Server;
using Harbinet.Server.Tables;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Pass;

public sealed class GreatChestTests
{
    [Fact]
    public void TheLastStepsChestOpensAsTheOneThatItShowed()
    {
        using var rig = new GameRig(new()
        {
            Now = new(2027, 4, 28, 9, 0, 0, DateTimeKind.Utc),
            Player = static player =>
            {
                player.Data.Set(UnlockPoints.Key, 62);
                player.Wallet.Grant([Amounts.Reward("currency.passPoints", 2000)], "test");
            },
        });
        rig.Open(MonthlyPassSceneController.SceneName);
        rig.Run(2);
        var last = SceneManager.FindComponent<MonthlyPassSceneController>()!.MonthlyPassSteps[^1];
        var shown = last.FreeChest.chestImage.Sprite;
        last.OnFreeChestClicked();
        rig.WaitFor(ChestV2Context.SceneName);
        var opened = ((ChestV2Context)ScenesOmnibus.GetSceneContext(ChestV2Context.SceneName)!).ChestData!;
        Assert.Equal(shown, ServiceLocator.NewChestsManager.GetStaticSprite(opened.containerType, opened.league, ChestBundleType.Division));
    }
}
