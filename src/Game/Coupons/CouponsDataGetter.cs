using Harbinet.Engine;

namespace Zivazo;

/// <summary>The coupons of the season.</summary>
public sealed class CouponsDataGetter
{
    /// <summary>How many the player may still buy today.</summary>
    public int AvailableToBuy => 0;

    public int MaxDailyPurchase => 0;

    /// <summary>Whether one of the running events lets coupons be bought.</summary>
    public bool IsSoldDuringAnEvent =>
        SceneManager.Find("HomePanel")?.Roots.SelectMany(static root => root.GetComponentsInChildren<BaseSpecialEvent>(includeInactive: true))
            .Any(static it => it.IsAvailable && it.IsPlayable && it.CanBuyCouponDuringEvent) == true;

    /// <summary>Those that outlast the season.</summary>
    public long PermanentCoupons => 0;

    public void UpdateData(Harbinet.Events.CouponResponse coupons) { }
}
