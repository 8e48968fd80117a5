using Harbinet.Foundation;
using Zivazo.StoreV2;

namespace Zivazo;

// The older ways to buy. They sell from the same catalogue, and count against the same limits.
public sealed class StarterPackEventDataInput : BaseDataInput
{
    public override string EventName => "StarterPack";
}

public sealed class StarterPackEventDataOutput : BaseDataOutput;

public sealed class ConsumeChestEventDataInput : BaseDataInput
{
    public int league;

    public override string EventName => "ConsumeChest";
}

public sealed class ConsumeChestEventDataOutput : BaseDataOutput;

public sealed class Store_ListEventDataInput : BaseDataInput
{
    public override string EventName => "Store_List";
}

public sealed class Store_ListEventDataOutput : BaseDataOutput
{
    public List<GSData_StoreSection> sections = [];
    public List<GSData_StoreElement> elements = [];
}

public sealed class Store_PurchaseWithCurrencyEventDataInput : BaseDataInput
{
    public string storeElementId = "";
    public string? preferred_ingredient;

    public override string EventName => "Store_PurchaseWithCurrency";
}

public sealed class Store_PurchaseIAPEventDataInput : BaseDataInput
{
    public string storeElementId = "";
    [Bound(4096)] public string receipt = "";
    public string preferred_ingredient = "-";
    public string platform = "";
    public float price;
    public string currCode = "";

    public override string EventName => "Store_PurchaseIAP";
}

public sealed class Store_ConsumeChestEventDataInput : BaseDataInput
{
    public string chestShortCode = "";
    public string preferred_ingredient = "-";

    public override string EventName => "Store_ConsumeChest";
}

/// <summary>What a purchase has brought besides currencies.</summary>
public abstract class StorePurchaseOutput : BaseDataOutput
{
    public List<BoughtIngredient>? newIngredients;
    public List<string>? newFloors;

    /// <summary>Not 0 when the pantry has grown.</summary>
    public int changedPantrySize;

    public string? emoji_pack_random;
}

public sealed class Store_PurchaseWithCurrencyEventDataOutput : StorePurchaseOutput;

public sealed class Store_PurchaseIAPEventDataOutput : StorePurchaseOutput;

public sealed class Store_ConsumeChestEventDataOutput : StorePurchaseOutput;

public sealed class BoughtIngredient
{
    public string id = "";
    public int qty;
    public string? reason;
}
