namespace Harbinet.Ads;

/// <summary>Hides its object from a player who has ever paid.</summary>
public sealed class AdBlocker : Component
{
    protected override void OnEnable()
    {
        if (ServiceLocator.RuzuraDeze?.MoneySpent > 0)
            SceneObject.SetActive(false);
    }
}
