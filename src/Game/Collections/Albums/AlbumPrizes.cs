using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Collections;

/// <summary>What albums and stickers pay, before and after it is collected.</summary>
static class AlbumPrizes
{
    /// <summary>Icon and amount of each part of a named prize.</summary>
    public static Element[] Of(string prize, float height, Color color) =>
    [
        .. new PrizeContainer(ServiceLocator.StoreManager.GetPrizeConfig(prize)?.prizes).Prizes.Select(part =>
            IconAndText("icons/coin", height * 1.3f, null, Text(part.Text, height, color, FontWeight.ExtraBold), gap: 8)
                .Do(built => built.GetComponentInChildren<Image>(includeInactive: true)!.Sprite = part.Sprite)),
    ];

    /// <summary>Opens a gift with the prize, and leads back to the albums.</summary>
    public static void Open(List<RewardAmount> rewards, int size, string material) =>
        ServiceLocator.NavigationSystem.NavigateImmediate(ChestV2Context.SceneName, new ChestV2Context(
            new ChestDataConfig { league = size, containerType = ContainerType.Gift, materialName = material },
            new PrizeContainer(rewards)) { AfterRedeemDestSceneName = CollectablesPanelUIController.SceneName });
}
