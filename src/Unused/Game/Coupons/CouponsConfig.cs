namespace Zivazo;

/// <summary>An older form of the season's dates and of the daily coupons; no screen reads it.</summary>
public sealed class CouponsConfig
{
    public const string couponId = "coupon";
    public const string SEASONAL_COUPON_SHORT_CODE = "seasonal_coupon";
    public const string PERMANENT_COUPON_SHORT_CODE = "permanent_coupon";

    static readonly string[] Always = ["1999-01-01T00:00:00Z", "2200-01-01T00:00:00Z"];

    public string[]? resetDates;
    public int dailyPurchasableCoupons;
    public string seasonalCouponVgCost = "";
    public string purchasability = "";

    List<DateTime>? parsedResetDates;

    /// <summary>In the device's time, as is the end.</summary>
    public DateTime CurrentSeasonStart => Dates.Where(static date => date < Now).Max().ToLocalTime();

    public DateTime CurrentSeasonEnd => Dates.Where(static date => date > Now).Min().ToLocalTime();

    public int DailyPurchasableCoupons => dailyPurchasableCoupons;

    public string SeasonalCouponVgCost => seasonalCouponVgCost;

    public PurchasabilityTokenType Purchasability =>
        Enum.GetNames<PurchasabilityTokenType>().Contains(purchasability)
            ? Enum.Parse<PurchasabilityTokenType>(purchasability)
            : PurchasabilityTokenType.Always;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    List<DateTime> Dates => parsedResetDates ??=
        [.. (resetDates is { Length: > 0 } own ? own : Always).Select(static text => DateTimeUtils.ParseStringToDate(text, "O"))];
}
