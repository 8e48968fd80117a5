namespace Zivazo;

/// <summary>The device's copy of what the player owns.</summary>
public sealed class InventoryService
{
    /// <summary>What the player owned before and after a change on the server: amounts by currency.</summary>
    public sealed class InventoryUpdate
    {
        public Dictionary<string, long> oldCurrencies = [];
        public Dictionary<string, long> currencies = [];
    }
}
