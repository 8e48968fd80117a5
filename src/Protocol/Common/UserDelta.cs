namespace Zivazo;

/// <summary>What a call has changed in the player's inventory.</summary>
public sealed class UserDelta
{
    public UserDeltaCurrency[]? currencies;
    public UserDeltaItem[]? addedItems;
    public UserDeltaItem[]? updatedItems;
    public UserDeltaItem[]? deletedItems;

    public UserDeltaCurrency[] Currencies => currencies ?? [];
    public UserDeltaItem[] AddedItems => addedItems ?? [];
    public UserDeltaItem[] UpdatedItems => updatedItems ?? [];
    public UserDeltaItem[] DeletedItems => deletedItems ?? [];

    /// <summary>0 for a currency that didn't change.</summary>
    public long GetCurrencyDelta(string currencyId) => Array.Find(Currencies, currency => currency.id == currencyId)?.update.delta ?? 0;
}

public sealed class UserDeltaCurrency
{
    public string id = "";
    public UserDeltaCurrencyUpdate update = new();
}

public sealed class UserDeltaCurrencyUpdate
{
    public long current;
    public long previous;
    public long delta;
}

public sealed class UserDeltaItem
{
    public string type = "";
    public string id = "";
}

/// <summary>The base of answers that tell what they changed.</summary>
public class UserDeltaResult
{
    public UserDelta userDelta = new();
}
