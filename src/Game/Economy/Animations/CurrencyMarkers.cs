namespace Harbinet.Economy;

/// <summary>While it is shown, icons of its currency start here.</summary>
public class CurrencySource : Component
{
    public CurrencyType type;

    public void SetSourceType(CurrencyType currency)
    {
        OnDisable();
        type = currency;
        OnEnable();
    }

    protected override void OnEnable() => ServiceLocator.CgaController.AddSource(type, RectTransform);

    protected override void OnDisable() => ServiceLocator.CgaController.RemoveSource(type, RectTransform);
}

public enum AttractorType { Hay, Coins }

/// <summary>Where the particles of a booster fly.</summary>
public sealed class BoosterAttractor : Component
{
    public AttractorType Type { get; private set; }

    public RectTransform TargetTransform => RectTransform;

    public void Initialize(AttractorType attractorType) => Type = attractorType;
}
