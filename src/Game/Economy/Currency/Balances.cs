namespace Harbinet.Economy;

/// <summary>What the signed-in player holds, as the inventory knows it.</summary>
public static class Balances
{
    /// <summary>None where a screen is shown without the backend.</summary>
    public static ISorvelInventory? Inventory => Services.GetIfRegistered<ISorvelInventory>();

    /// <summary>0 for an id that the inventory doesn't know.</summary>
    public static long Of(string id) => Inventory?.GetCurrency(id) ?? 0;

    public static long Of(CurrencyType currency) => currency.Id() is { } id ? Of(id) : 0;
}
