using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Tools;

namespace Harbinet.Tests.Economy;

public sealed class ChestTests
{
    [Fact]
    public void TheOlderPanelOpensThreeChestsInARow()
    {
        using var rig = new GameRig(new() { Coins = 500 });
        rig.Open("GalleryOldChestsPanel");
        var chests = new HashSet<ChestBundleData?>();
        rig.RunUntil(() => rig.Scene == "HomePanel", frame: 0.1, eachFrame: () =>
        {
            chests.Add(SceneManager.FindComponent<ChestBundleData>());
            SceneManager.FindComponent<ChestV2PanelController>()?.OnChestPressed();
        });
        Assert.Equal(3, chests.Count(chest => chest is not null));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void RewardsThatHaveGatheredOpenInOneChest()
    {
        using var rig = new GameRig(new() { Coins = 500 });
        rig.Open("MultiRedeemPopup", new MultiRedeemSceneContext(ContainerType.Gift, [new() { id = "currency.coins", amount = 300 }]));
        rig.Click("Open");
        rig.WaitFor(ChestV2Context.SceneName);
        rig.RunUntil(() => rig.Shows("Continue"));
        rig.Click("Continue");
        rig.WaitFor("HomePanel");
        rig.Run(2);
        Assert.Equal("HomePanel", rig.Scene);
        Assert.Empty(rig.Errors);
    }
}
