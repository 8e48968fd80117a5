using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Events;
using Harbinet.Home;
using Harbinet.Sorvel.Purchasing;

namespace Zivazo;

/// <summary>The coupons of the season: how the player stands, and how many can still be bought today.</summary>
public sealed class CouponsDataGetter() : BaseRunTimeTypedDataGetter<CouponsDataContainer>(CouponsDataContainer.Module)
{
    /// <summary>One reset at a time.</summary>
    bool resetting;

    public static CouponConfig CouponConfig => ServiceLocator.MainConfig.couponConfig;

    public static string[] PurchasableTags => [CouponConfig.couponPurchasableTag];

    public PurchasableInstance? Purchasable => OnSale.FirstOrDefault(static purchasable => purchasable.IsAvailable());

    /// <summary>How many the player may still buy today.</summary>
    public int AvailableToBuy => Purchasable?.remaining ?? 0;

    public int MaxDailyPurchase => OnSale.FirstOrDefault()?.limit ?? 0;

    /// <summary>Whether one of the running events lets coupons be bought.</summary>
    public bool IsSoldDuringAnEvent =>
        SceneManager.Find(HomePanelController.SceneName)
            ?.Roots.SelectMany(static root => root.GetComponentsInChildren<BaseSpecialEvent>(includeInactive: true))
                .Any(static it => it.IsAvailable && it.IsPlayable && it.CanBuyCouponDuringEvent) == true;

    /// <summary>The coupons that outlast the season.</summary>
    public long PermanentCoupons => Data?.permanentCoupons ?? 0;

    /// <summary>
    /// When the player loses what is left of the season's coupons. The earliest date of all before the server has told one.
    /// </summary>
    public static DateTime SeasonEnd =>
        DateTimeUtils.ParseStringToDate(Services.GetIfExists<ISorvelUserdata>()?.GetDataValue<string>("couponNextResetDate") ?? "", "O");

    static IEnumerable<PurchasableInstance> OnSale =>
        Services.GetIfExists<ISorvelPurchasing>()?.GetPurchasablesCached(PurchasableTags) ?? [];

    public void UpdateData(CouponResponse coupons) => Data?.UpdateData(coupons);

    public void UpdateCoupons(CouponResponse coupons)
    {
        if (coupons.Success)
            UpdateData(coupons);
    }

    public void SetSeasonalCoupons(int count) => Data?.seasonalCoupons = count;

    public void SetPermanentCoupons(int count) => Data?.permanentCoupons = count;

    /// <summary>Sees whether the season has ended while the game was open.</summary>
    public void ResetIfOver()
    {
        if (SeasonEnd is var end && end != default && end < ServiceLocator.NowProvider.UtcNow)
            ResetCoupons();
    }

    /// <summary>The season is over: the server takes what is left of its coupons.</summary>
    public void ResetCoupons()
    {
        if (resetting)
            return;
        Log.Info("[COUPON] Resetting");
        resetting = true;
        Reset().Forget();
    }

    public static void SendPurchaseAnalytics(bool success, int quantity, TransactionCtx? ctx)
    {
        if (success)
            ServiceLocator.Analytics.SendEvent(VirtualgoodGet.GetWith("seasonal_coupon", "seasonal_coupon", quantity), Feature.Coupon, ctx);
    }

    public static void SendUpdateAnalytics(TransactionCtx? ctx) =>
        ServiceLocator.Analytics.SendEvent(MetagameContinue.GetWith("reset", "coupon"), Feature.Coupon, ctx);

    protected override void OnDataReceived(CouponsDataContainer data) { }

    async Task Reset()
    {
        try
        {
            // Not as a call of a screen: if it fails, the next visit asks again.
            var request = new Coupon_UpdateEventDataInput();
            var answer = await Services.Get<ISorvelClient>().RpcAsync<Coupon_UpdateEventDataOutput>(request.EventName, request.Json);
            if (answer.Response is { } response)
                UpdateCoupons(response);
            SendUpdateAnalytics(answer.TransactionDelta);
        }
        finally
        {
            resetting = false;
        }
    }
}

/// <summary>Asks again at each visit of the home, should the server not have answered when the season ended.</summary>
sealed class CouponSeason : Component
{
    protected override void OnEnable() => ServiceLocator.CouponsDataGetter.ResetIfOver();
}

sealed class CouponsHome : Harbinet.Home.IHomeFeature
{
    public void AddTo(Harbinet.Home.HomeParts home) => home.AddResident<CouponSeason>();
}
