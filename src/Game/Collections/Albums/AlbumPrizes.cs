using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Collections;

static class AlbumPrizes
{
    /// <summary>Opens a gift with the prize, and leads back to the albums.</summary>
    public static void Open(List<RewardAmount> rewards, int size, string material)
    {
        var gift = new ChestDataConfig { league = size, containerType = ContainerType.Gift, materialName = material };
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName,
            new ChestV2Context(gift, new PrizeContainer(rewards)) { AfterRedeemDestSceneName = CollectablesPanelUIController.SceneName });
    }
}
