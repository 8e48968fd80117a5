using Harbinet.Foundation;

namespace Zivazo;

/// <summary>The whole inventory, or what has changed in it. Types come without "currency." or "items.", and none twice.</summary>
public sealed class InventoryGetDataResponse
{
    public CurrencyEntry[] currencies = [];

    /// <summary>A group replaces all items of its type.</summary>
    public ItemGroup[] items = [];

    public sealed record CurrencyEntry(string type, long value);

    public sealed record ItemGroup(string type, Item[] items);
}

/// <summary>One thing that a player owns.</summary>
public sealed class Item
{
    public string id = "";
    public string type = "";

    /// <summary>Unix time in milliseconds; 0 or less for never.</summary>
    public long expiration;

    /// <summary>A JSON object inside a text.</summary>
    public string properties = "";

    public Item() { }

    /// <summary>What a reward of an item will be once it is owned.</summary>
    public Item(RewardAmount reward) => (type, properties) = (reward.id["items.".Length..], reward.properties);

    public string Id => id;
    public string Type => type;
    public long Expiration => expiration;
    public DateTime ExpirationDate => DateTime.UnixEpoch.AddMilliseconds(expiration);

    public bool IsExpired(DateTime now) => expiration > 0 && now.ToUniversalTime() > ExpirationDate;

    public T Properties<T>() => RecordJson.Read<T>(string.IsNullOrEmpty(properties) ? "{}" : properties);

    public Item Copy() => (Item)MemberwiseClone();
}

[ConfigType("currency")]
public class CurrencyConfig : ConfigObject
{
    /// <summary>The most that anyone holds; 0 for no limit.</summary>
    public long maxValue;

    /// <summary>What a new player gets.</summary>
    public long initialValue;

    public long MaxValue => maxValue;
    public long InitialValue => initialValue;
}

/// <summary>Pieces that are collected until they make something whole.</summary>
[ConfigType("partial")]
public sealed class CurrencyPartialConfig : CurrencyConfig;

[ConfigType("items")]
public class ItemConfig : ConfigObject
{
    /// <summary>The most that anyone holds; 0 for no limit.</summary>
    public long maxQuantity;

    public long MaxQuantity => maxQuantity;
}
