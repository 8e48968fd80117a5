namespace Harbinet.Economy;

/// <summary>Gives a screen's pictures of containers the looks of the downloaded pack, whenever it is shown.</summary>
public abstract class ContainerReplacer(ContainerType containerType) : Component
{
    public int defaultDivision;
    public List<Entry> toReplace = [];

    protected override void OnEnable()
    {
        foreach (var (image, type, division, old) in toReplace)
        {
            old?.SetActive(false);
            image.SceneObject.SetActive(true);
            image.Sprite = ServiceLocator.NewChestsManager.GetStaticSprite(containerType, division ?? defaultDivision, type);
            image.PreserveAspect = true;
        }
    }

    /// <param name="division">In place of the default one.</param>
    /// <param name="old">A placeholder that is hidden.</param>
    public sealed record Entry(Image image, ChestBundleType type = ChestBundleType.Division, int? division = null, SceneObject? old = null);
}

public sealed class ChestReplacer() : ContainerReplacer(ContainerType.Chest);

public sealed class GiftRaplacer() : ContainerReplacer(ContainerType.Gift);
