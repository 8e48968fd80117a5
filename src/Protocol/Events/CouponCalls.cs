using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Events;

// The server takes no notice of a request's "now".

public sealed class Coupon_UpdateEventDataInput : BaseDataInput
{
    public override string EventName => "Coupon_Update";
}

public sealed class Coupon_UpdateEventDataOutput : BaseDataOutput
{
    [Stored("response")] public CouponResponse? Response { get; set; }
}

public sealed class CouponFactory_StartRecipeEventDataInput : BaseDataInput
{
    [Stored("slotId")] public string SlotId { get; set; } = "";
    [Stored("featureId")] public string FeatureId { get; set; } = "";
    [Stored("now")] public string Now { get; set; } = "";

    public override string EventName => "CouponFactory_StartRecipe";
}

public sealed class CouponFactory_StartRecipeEventDataOutput : BaseDataOutput
{
    [Stored("slots")] public List<ConversionSystemRecipe> Slots { get; set; } = [];
}

public sealed class CouponFactory_RedeemRecipeEventDataInput : BaseDataInput
{
    [Stored("slotId")] public string SlotId { get; set; } = "";
    [Stored("featureId")] public string FeatureId { get; set; } = "";
    [Stored("now")] public string Now { get; set; } = "";

    public override string EventName => "CouponFactory_RedeemRecipe";
}

public sealed class CouponFactory_RedeemRecipeEventDataOutput : BaseDataOutput
{
    [Stored("slots")] public List<ConversionSystemRecipe> Slots { get; set; } = [];
}

public sealed class CouponFactory_WatchVideoEventDataInput : BaseDataInput
{
    [Stored("bonusId")] public string BonusId { get; set; } = "";
    [Stored("slotId")] public string SlotId { get; set; } = "";
    [Stored("featureId")] public string FeatureId { get; set; } = "";
    [Stored("now")] public string Now { get; set; } = "";

    public override string EventName => "CouponFactory_WatchVideo";
}

public sealed class CouponFactory_WatchVideoEventDataOutput : BaseDataOutput
{
    [Stored("slots")] public List<ConversionSystemRecipe> Slots { get; set; } = [];
}

public sealed class CouponFactory_RedeemRemainingEventDataInput : BaseDataInput
{
    [Stored("now")] public string Now { get; set; } = "";

    public override string EventName => "CouponFactory_RedeemRemaining";
}

public sealed class CouponFactory_RedeemRemainingEventDataOutput : BaseDataOutput;

public sealed class CouponFactory_RedeemTutorialEventDataInput : BaseDataInput
{
    [Stored("now")] public string Now { get; set; } = "";

    public override string EventName => "CouponFactory_RedeemTutorial";
}

public sealed class CouponFactory_RedeemTutorialEventDataOutput : BaseDataOutput;

/// <summary>The player's coupons after a call that has touched them.</summary>
public sealed class CouponResponse
{
    [Stored("success")] public bool Success { get; set; }
    [Stored("lastResetDate")] public string LastResetDate { get; set; } = "";
    [Stored("lastPurchaseDate")] public string LastPurchaseDate { get; set; } = "";
    [Stored("lastPurchaseQuantity")] public int LastPurchaseQuantity { get; set; }
    [Stored("seasonalCoupons")] public int SeasonalCoupons { get; set; }
    [Stored("permanentCoupons")] public int PermanentCoupons { get; set; }
}

/// <summary>The player's coupons of the season.</summary>
public sealed class CouponsDataContainer : BaseRunTimeData
{
    public const string Module = "CouponModule";

    public string lastResetDate = "";
    public string lastPurchaseDate = "";
    public int lastPurchaseQuantity;
    public long seasonalCoupons;
    public long permanentCoupons;

    public void UpdateData(CouponResponse coupons)
    {
        (lastResetDate, lastPurchaseDate, lastPurchaseQuantity) =
            (coupons.LastResetDate, coupons.LastPurchaseDate, coupons.LastPurchaseQuantity);
        (seasonalCoupons, permanentCoupons) = (coupons.SeasonalCoupons, coupons.PermanentCoupons);
    }

    /// <summary>Tells one state from another.</summary>
    public string GetStringCode() => $"{lastResetDate}{lastPurchaseDate}{lastPurchaseQuantity}{seasonalCoupons}{permanentCoupons}";
}
