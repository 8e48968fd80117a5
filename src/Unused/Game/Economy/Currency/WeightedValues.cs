namespace Harbinet.Economy;

/// <summary>An entry of a weighted table whose amount is always of one currency, whatever it was given as.</summary>
public abstract class WeightedCurrency(CurrencyType type)
{
    public double Weight { get; set; }

    public Currency Value
    {
        get => Forced(field);
        set => field = Forced(value);
    } = new();

    Currency Forced(Currency currency)
    {
        currency.type = type;
        return currency;
    }
}

public sealed class WeightedCoins() : WeightedCurrency(CurrencyType.Coins);

public sealed class WeightedTokens() : WeightedCurrency(CurrencyType.Tokens);

public sealed class WeightedSpins() : WeightedCurrency(CurrencyType.FreeSpins);

public sealed class WeightedExperience() : WeightedCurrency(CurrencyType.XP);

public sealed class WeightedMultipliers(SerializationWeightedMultipliers stored)
{
    public double Weight { get; set; } = stored.w;

    public double Value { get; set; } = stored.v;
}

public sealed class SerializationWeightedMultipliers
{
    public double w;
    public double v;
}
