using Harbinet.Foundation;

namespace Harbinet.Restaurant;

public sealed class FP_BuyFloorEventDataInput : BaseDataInput
{
    [Stored("floorId")] public string FloorId { get; set; } = "";

    public override string EventName => "FP_BuyFloor";
}

public sealed class FP_BuyFloorEventDataOutput : BaseDataOutput;
