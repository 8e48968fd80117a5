using Harbinet.Economy;

namespace Harbinet.Events;

/// <summary>The restaurant tower as the server has it.</summary>
public sealed class ServerData_FoodPalace;

/// <summary>The stickers that a call has brought.</summary>
public sealed class ReceivedCollectiblesContainer
{
    public List<ReceivedCollectible> collectibles = [];
}

/// <summary>The player's coupons after a call that has touched them.</summary>
public sealed class CouponResponse
{
    public bool success;
    public string lastResetDate = "";
    public string lastPurchaseDate = "";
    public int lastPurchaseQuantity;
    public int seasonalCoupons;
    public int permanentCoupons;
}

/// <summary>The coupon factory as the server has it.</summary>
public sealed class CouponFactoryDataContainer;
