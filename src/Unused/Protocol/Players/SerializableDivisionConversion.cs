namespace Harbinet.Players;

/// <summary>By how much a division multiplies prizes.</summary>
public sealed class SerializableDivisionConversion
{
    public int _id;
    public int coins;
    public int tokens;

    public int Division => _id;
    public int CoinsMultiplier => coins;
    public int TokensMultiplier => tokens;
}
