namespace Harbinet.Economy;

/// <summary>Says which currency a picture stands for.</summary>
public sealed class CurrencyIcon : Component
{
    public bool HQ;

    public CurrencyType Currency { get; set; }

    public Image? me => field ??= GetComponent<Image>();
}
