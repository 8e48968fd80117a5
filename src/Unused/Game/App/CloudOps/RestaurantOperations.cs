using Harbinet.Foundation;
using Harbinet.Restaurant;

namespace Harbinet.CloudOps;

public sealed class FP_GetInfo : ServerCallData, IQuery<FP_GetInfoResult>;

public sealed class FP_GetInfoResult : ServerCallResponse
{
    public ServerData_Error? error;
    public ServerData_FoodPalace? foodPalace;
}

public sealed class FP_BuyFloor : ServerCallData, IDeltaQuery<FP_BuyFloorResult>
{
    public string floorId = "";

    public FP_BuyFloorResult DeltaBase { get; set; } = null!;
}

public sealed class FP_BuyFloorResult : UserDeltaResponse<RuzuraDeze>
{
    public ServerData_Error? error;
    public ServerData_FoodPalace? foodPalace;
}
