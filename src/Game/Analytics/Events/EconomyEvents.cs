namespace Harbinet.Analytics.Events;

public sealed record EconomyConvert(string? conversion_type = null) : AnalyticsEvent("economy", "convert")
{
    public static EconomyConvert Instance => new();
    public static EconomyConvert GetWith(string? conversion_type = null) => new(conversion_type);
    public EconomyConvert WithConversionType(string? value) => this with { conversion_type = value };
}

public sealed record IapStartpurchase(string currency, double net, double price, string sku) : AnalyticsEvent("iap", "start purchase")
{
    public static IapStartpurchase GetWith(string currency, double net, double price, string sku) => new(currency, net, price, sku);
}

public sealed record IapEndpurchase(
    string currency, double net, string order_id, double price, string purchasable_id, string sku, IapEndpurchase_Status status,
    string transaction_id, bool is_recovered = false, string? reason = null) : AnalyticsEvent("iap", "end purchase", "1-2-0")
{
    public static IapEndpurchase GetWith(
        string currency, double net, string order_id, double price, string purchasable_id, string sku, IapEndpurchase_Status status,
        string transaction_id, bool is_recovered = false, string? reason = null) =>
        new(currency, net, order_id, price, purchasable_id, sku, status, transaction_id, is_recovered, reason);
    public IapEndpurchase WithIsRecovered(bool value) => this with { is_recovered = value };
    public IapEndpurchase WithReason(string? value) => this with { reason = value };
}

public enum IapEndpurchase_Status { succeeded, failed, cancelled }

public sealed record PrizeRedeem(string prize_id, string? prize_type = null) : AnalyticsEvent("prize", "redeem")
{
    public static PrizeRedeem GetWith(string prize_id, string? prize_type = null) => new(prize_id, prize_type);
    public PrizeRedeem WithPrizeType(string? value) => this with { prize_type = value };
}

public sealed record PrizeSteptoredeem(string prize_id, long step_number, string step_type, long total_steps, string? prize_type = null)
    : AnalyticsEvent("prize", "step to redeem")
{
    public static PrizeSteptoredeem GetWith(
        string prize_id, long step_number, string step_type, long total_steps, string? prize_type = null) =>
        new(prize_id, step_number, step_type, total_steps, prize_type);
    public PrizeSteptoredeem WithPrizeType(string? value) => this with { prize_type = value };
}

public sealed record VirtualgoodGet(string item_id, string item_type, long item_qty = 0) : AnalyticsEvent("virtual good", "get")
{
    public static VirtualgoodGet GetWith(string item_id, string item_type, long item_qty = 0) => new(item_id, item_type, item_qty);
    public VirtualgoodGet WithItemQty(long value) => this with { item_qty = value };
}

public sealed record EconomyFailedattempt(string action_attempted, string[] missing_currencies)
    : AnalyticsEvent("economy", "failed attempt")
{
    public static EconomyFailedattempt GetWith(string action_attempted, string[] missing_currencies) =>
        new(action_attempted, missing_currencies);
}

public sealed record OffersDisplayoffer(OffersDisplayoffer_DisplayType display_type, string offer_id, string[] purchasables)
    : AnalyticsEvent("offer", "display offer")
{
    public static OffersDisplayoffer GetWith(OffersDisplayoffer_DisplayType display_type, string offer_id, string[] purchasables) =>
        new(display_type, offer_id, purchasables);
}

public enum OffersDisplayoffer_DisplayType { modal, embedded }

public sealed record OffersDisplayicon(string offer_id, string[] purchasables) : AnalyticsEvent("offer", "display icon")
{
    public static OffersDisplayicon GetWith(string offer_id, string[] purchasables) => new(offer_id, purchasables);
}

public sealed record AdvRequest(AdvRequest_AdvFormat adv_format, string adv_type) : AnalyticsEvent("adv", "request")
{
    public static AdvRequest GetWith(AdvRequest_AdvFormat adv_format, string adv_type) => new(adv_format, adv_type);
}

public enum AdvRequest_AdvFormat { interstitial, banner, rewarded }
