using Harbinet.Economy;

namespace Harbinet.Tournament;

/// <summary>The chest of a level.</summary>
public sealed class ChestPrizeSelector : Component
{
    public Image chestImage = null!;

    public void Init(bool isGold) => chestImage.Sprite =
        ServiceLocator.NewChestsManager.GetStaticSprite(ContainerType.Chest, isGold ? 3 : 2, ChestBundleType.Division);
}
