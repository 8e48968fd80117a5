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
}
