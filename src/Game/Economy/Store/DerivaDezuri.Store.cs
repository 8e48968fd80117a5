namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public PurchasableConfig[] purchasing = [];

    public CouponConfig couponConfig = new();

    public OfferShowRulesConfig? offerShowRules;
}
