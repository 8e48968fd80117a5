using Harbinet.Analytics.Events;
using Harbinet.Events;
using Harbinet.Foundation;
using Harbinet.Restaurant;

namespace Harbinet.CloudOps;

public sealed class FetchProductList<TProduct> : ServerCallData, IQuery<FetchProductListResult<TProduct>>
{
    public string platform = "";
}

public sealed class FetchProductListResult<TProduct> : ServerCallResponse
{
    public List<TProduct> products = [];
}

public sealed class Purchase<TUser> : ServerCallData, IDeltaQuery<PurchaseResult<TUser>>
{
    public string productId = "";
    public string platform = "";
    public string receipt = "";
    public string preferred_ingredient = "-";
    public string preferred_cook = "-";

    public PurchaseResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class PurchaseResult<TUser> : ServerCallResponse
{
    public TUser? userDelta;
    public ServerData_FoodPalace? foodPalace;
    public BoughtIngredient[] newIngredients = [];
    public string[] newFloors = [];
    public int changedPantrySize;
    public string[] newVehicles = [];
    public string[] givenCards = [];
    public ReceivedCollectiblesContainer? collectibles;
    public TransactionCtx? transactionDelta;
    public string emoji_pack_random = "";
    public CouponResponse? coupon;
}

public sealed class SpendTokens<TUser> : ServerCallData, IDeltaQuery<SpendTokensResult<TUser>>
{
    public int amount;
    public string reason = "";

    public SpendTokensResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class SpendTokensResult<TUser> : UserDeltaResponse<TUser>;

public sealed class GetExtractedPrizes<TUser> : ServerCallData, IDeltaQuery<GetExtractedPrizesResult<TUser>>
{
    public GetExtractedPrizesResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class GetExtractedPrizesResult<TUser> : UserDeltaResponse<TUser>;

public sealed class GetScratchTicketVideoViewed<TUser> : ServerCallData, IDeltaQuery<GetScratchTicketVideoViewedResult<TUser>>
{
    public GetScratchTicketVideoViewedResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class GetScratchTicketVideoViewedResult<TUser> : UserDeltaResponse<TUser>;

public sealed class ReduceChestTime : ServerCallData, IQuery<ReduceChestTimeResult>;

public sealed class ReduceChestTimeResult : ServerCallResponse;

public sealed class ScratchTicket : ServerCallData, IDeltaQuery<ScratchTicketResponse>
{
    public string vgoodShortCode = "";

    public ScratchTicketResponse DeltaBase { get; set; } = null!;
}

public sealed class ScratchTicketResponse
{
    public RuzuraDeze? userDelta;
}

public sealed class GetCalendar<TUserCalendar> : ServerCallData, IQuery<GetCalendarDataResult<TUserCalendar>>
{
    public string calendarID = "";
}

public sealed class GetCalendarDataResult<TUserCalendar> : ServerCallResponse
{
    public TUserCalendar? calendar;
}

public sealed class GetStoryAlbum<TData> : ServerCallData, IQuery<GetStoryAlbumResult<TData>>;

public sealed class GetStoryAlbumResult<TData> : ServerCallResponse
{
    public TData? StoryAlbum;
}

public sealed class Mission_CloudOpResult : UserDeltaResponse<RuzuraDeze>
{
    public ServerData_FoodPalace? foodPalace;
    public BoughtIngredient[] newIngredients = [];
    public string[] newFloors = [];
    public int changedPantrySize;
    public string[] newVehicles = [];
    public string[] givenCards = [];
}
