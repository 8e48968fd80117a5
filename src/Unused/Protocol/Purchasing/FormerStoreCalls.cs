using Harbinet.Foundation;

namespace Zivazo;

public class PurchaseEventDataInput : BaseDataInput
{
    [Stored("productId")] public string ProductId { get; set; } = "";
    [Stored("receipt"), Bound(4096)] public string Receipt { get; set; } = "";
    [Stored("preferred_ingredient")] public string PreferredIngredient { get; set; } = "";
    [Stored("preferred_cook")] public string PreferredCook { get; set; } = "";
    [Stored("platform")] public string Platform { get; set; } = "";
    [Stored("price")] public float Price { get; set; }
    [Stored("currCode")] public string CurrCode { get; set; } = "";

    public override string EventName => "Purchase";
}

public sealed class PurchaseEventDataOutput : StorePurchaseOutput;

public sealed class Purchase2EventDataInput : PurchaseEventDataInput
{
    public override string EventName => "Purchase2";
}

public sealed class Purchase2EventDataOutput : StorePurchaseOutput;

public sealed class Prizes_GenerateEventDataInput : BaseDataInput
{
    public override string EventName => "Prizes_Generate";
}

public sealed class Prizes_GenerateEventDataOutput : BaseDataOutput;

public sealed class ReduceChestTimeEventDataInput : BaseDataInput
{
    public override string EventName => "ReduceChestTime";
}

public sealed class ReduceChestTimeEventDataOutput : BaseDataOutput;
