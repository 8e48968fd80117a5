using R3;

namespace Harbinet.Economy;

/// <summary>The properties of an item that is counted in one piece.</summary>
public sealed class ItemQuantityProperty
{
    public long amount;
    public bool isResetAnalyticSent;
}

/// <summary>The inventory as streams.</summary>
public static class InventoryExtension
{
    public static Observable<Unit> ObserveInventoryInitialized(this ISorvelInventory inventory) => inventory.Initialized.ToObservable();

    public static Observable<InventoryService.InventoryUpdate> ObserveInventoryUpdated(this ISorvelInventory inventory) =>
        Observable.FromEvent<InventoryService.InventoryUpdate>(
            handler => inventory.InventoryUpdated += handler, handler => inventory.InventoryUpdated -= handler);

    /// <summary>What changed while the socket was down comes as a whole inventory, without an update.</summary>
    public static Observable<Unit> ObserveInventoryReplaced(this ISorvelInventory inventory) =>
        Observable.FromEvent(handler => inventory.InventoryInitialized += handler, handler => inventory.InventoryInitialized -= handler);

    /// <summary>An id as the inventory's updates spell it.</summary>
    public static string FilterInputType(string type) =>
        type.StartsWith("items.", StringComparison.Ordinal) || type.StartsWith("currency.", StringComparison.Ordinal)
            ? type[(type.IndexOf('.') + 1)..]
            : type;

    public static Observable<long> ObserveCurrencyUpdate(this ISorvelInventory inventory, string currency, bool emitCurrentValue = false)
    {
        var name = FilterInputType(currency);
        var updates = inventory.ObserveInventoryUpdated().Where(update => update.currencies.ContainsKey(name));
        return emitCurrentValue
            ? inventory.AtFirstAndOn(updates).Select(_ => inventory.GetCurrency(currency))
            : updates.Select(update => update.currencies[name]).DistinctUntilChanged();
    }

    public static Observable<Dictionary<string, long>> ObserveCurrenciesUpdated(
        this ISorvelInventory inventory, IEnumerable<string> currencies, bool emitCurrentValue = false)
    {
        string[] ids = [.. currencies];
        var updates = inventory.ObserveInventoryUpdated().Where(update => ids.Select(FilterInputType).Any(update.currencies.ContainsKey));
        return (emitCurrentValue ? inventory.AtFirstAndOn(updates) : updates.AsUnitObservable()).Select(_ => inventory.GetCurrencies(ids));
    }

    /// <summary>The <see cref="ItemQuantityProperty"/> of the first item of a type.</summary>
    public static Observable<long> ObserveItemUpdate(
        this ISorvelInventory inventory, string item, ItemOptions? itemOptions = null, bool emitCurrentValue = false)
    {
        var type = FilterInputType(item);
        var updates = inventory.ObserveInventoryUpdated().Where(update => update.items.ContainsKey(type));
        return emitCurrentValue
            ? inventory.AtFirstAndOn(updates).Select(_ => QuantityOf(inventory.GetItemsOfType(item, itemOptions)))
            : updates.Select(update => QuantityOf(update.items[type])).DistinctUntilChanged();
    }

    public static bool HasCurrencies(this ISorvelInventory inventory, IEnumerable<BaseAmount> amounts) =>
        inventory.HasCurrencies(amounts.Select(amount => KeyValuePair.Create(amount.id, amount.amount)));

    /// <summary>A currency that the inventory doesn't know is missing even when none of it is asked for.</summary>
    public static bool HasCurrencies(this ISorvelInventory inventory, IEnumerable<KeyValuePair<string, long>> amounts)
    {
        var asked = amounts.ToList();
        var held = inventory.GetCurrencies([.. asked.Select(amount => amount.Key).Distinct()]);
        return asked.TrueForAll(amount => held.TryGetValue(amount.Key, out var balance) && balance >= amount.Value);
    }

    static Observable<Unit> AtFirstAndOn(this ISorvelInventory inventory, Observable<InventoryService.InventoryUpdate> updates) =>
        inventory.ObserveInventoryInitialized().Concat(updates.AsUnitObservable().Merge(inventory.ObserveInventoryReplaced()));

    static long QuantityOf(IEnumerable<Item> items) => items.FirstOrDefault()?.Properties<ItemQuantityProperty>()?.amount ?? 0;
}

/// <summary>The user data as streams.</summary>
public static class UserdataExtension
{
    public static Observable<Unit> ObserveUserdataInitialized(this ISorvelUserdata userdata) => userdata.Initialized.ToObservable();

    /// <summary>Also when all of it comes anew, after the socket was down.</summary>
    public static Observable<Unit> ObserveUserdataUpdated(this ISorvelUserdata userdata) => Observable.Merge(
        Observable.FromEvent(handler => userdata.UserdataUpdated += handler, handler => userdata.UserdataUpdated -= handler),
        Observable.FromEvent(handler => userdata.UserdataInitialized += handler, handler => userdata.UserdataInitialized -= handler));

    /// <summary>After every update, also one that left this value alone.</summary>
    public static Observable<T> ObserveUserdataValueUpdated<T>(
        this ISorvelUserdata userdata, Func<ISorvelUserdata, T> getter, bool emitCurrentValue = false) =>
        (emitCurrentValue ? userdata.ObserveUserdataInitialized() : Observable.Empty<Unit>())
        .Concat(userdata.ObserveUserdataUpdated())
        .Select(_ => getter(userdata));

    /// <inheritdoc cref="ObserveUserdataValueUpdated{T}(ISorvelUserdata, Func{ISorvelUserdata, T}, bool)"/>
    public static Observable<T> ObserveUserdataValueUpdated<T>(this ISorvelUserdata userdata, string id, bool emitCurrentValue = false) =>
        userdata.ObserveUserdataValueUpdated(data => data.GetDataValue<T>(id), emitCurrentValue);
}
