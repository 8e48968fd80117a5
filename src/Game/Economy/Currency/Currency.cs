using Harbinet.Foundation;

namespace Harbinet.Economy;

/// <summary>One amount of one currency.</summary>
public class Currency
{
    const int Unset = -1;

    public CurrencyType type;
    public long value;
    public int league;
    public int tokensValue;

    public Currency() { }

    public Currency(CurrencyType type, long value) => (this.type, this.value, league, tokensValue) = (type, value, Unset, Unset);

    /// <summary>A name that is no currency's gives no coins.</summary>
    public Currency(string? typeName, long value) : this(CurrencyType.Coins, 0)
    {
        if (string.IsNullOrEmpty(typeName))
            return;
        if (Enum.TryParse(typeName, out type))
            this.value = value;
        else
            Log.Exception(new ArgumentException($"'{typeName}' is no {nameof(CurrencyType)}."));
    }

    public Currency(SerializationCurrency stored) : this(stored.type, stored.value) =>
        (league, tokensValue) = (stored.league, stored.tokensValue);

    /// <summary>Only tickets have one.</summary>
    public int League
    {
        get => type == CurrencyType.Tickets ? league : league = Unset;
        set => league = type == CurrencyType.Tickets ? value : league;
    }

    /// <summary>Only free spins have one.</summary>
    public int TokensValue
    {
        get => type == CurrencyType.FreeSpins ? tokensValue : tokensValue = Unset;
        set => tokensValue = type == CurrencyType.FreeSpins ? value : tokensValue;
    }

    public static Currency operator +(Currency a, Currency b) => a.type == b.type
        ? new Currency(a.type, a.value + b.value)
        : throw new InvalidOperationException($"Currency type mismatch! Can't add {a.type} and {b.type}");

    public static string FormatCurrencyArray(Currency[]? currencies) => string.Concat(currencies?.Select(it => it.GetValueAndIcon()) ?? []);

    /// <summary>Rich text; empty for nothing, and for a currency without an icon.</summary>
    public string GetIconAndValue() => IconTag is { } icon ? $"<nobr>{icon} {CoreEngineFormatter.FormatNumber(value)}</nobr>" : "";

    /// <inheritdoc cref="GetIconAndValue"/>
    public string GetValueAndIcon() => IconTag is { } icon ? $"<nobr>{CoreEngineFormatter.FormatNumber(value)} {icon}</nobr>" : "";

    public override string ToString() => $"[Currency: type={type}, value={value}, League={League}, TokensValue={TokensValue}]";

    string? IconTag => value < 1 ? null : Consts.CurrencyTypeIconMap.GetValueOrDefault(type);
}

/// <summary>A currency as configuration and player data write it.</summary>
public sealed class SerializationCurrency
{
    public string type = nameof(CurrencyType.Coins);
    public long value;
    public int league = -1;
    public int tokensValue = -1;
}

public sealed class SerializationPrize
{
    public SerializationCurrency[] currencies = [];

    public override string ToString() => $"[SerializationPrize: {RecordJson.Write(this)}]";
}
