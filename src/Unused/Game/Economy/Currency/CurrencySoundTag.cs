namespace Harbinet.Economy;

/// <summary>Says which currency a sound stands for.</summary>
public sealed class CurrencySoundTag : Component
{
    public CurrencyType Type;
}
