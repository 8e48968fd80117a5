namespace Zivazo;

/// <summary>A purchasable as the catalogue has it, the same for every player.</summary>
[ConfigType("purchasing")]
public sealed class PurchasableConfig : ConfigObject
{
    public BaseAmount[] costs = [];
    public BaseAmount[] rewards = [];
    public string[] tags = [];
    public bool enabled;
    public TimeWindow? scheduling;
    public int limit;

    /// <summary>How long a period lasts, such as "4h"; empty when the limit is for life.</summary>
    public string limitExpire = "";

    public BaseAmount[] Costs => costs;
    public BaseAmount[] Rewards => rewards;
    public string[] Tags => tags;
    public bool Enabled => enabled;
    public TimeWindow? Scheduling => scheduling;
    public int Limit => limit;
    public string LimitExpire => limitExpire;
}

/// <summary>How often an offer opens by itself on the home screen.</summary>
[ConfigType("offerShowRules")]
public sealed class OfferShowRulesConfig : ConfigObject
{
    public bool showEveryOpenApp;
    public ShowSessionRules showPerSession = new();

    public bool ShowEveryOpenApp => showEveryOpenApp;
    public ShowSessionRules ShowPerSession => showPerSession;
}

public sealed class ShowSessionRules
{
    /// <summary>Whose turn it is: 0 is the first of the two offers, any other number the second.</summary>
    public int[] ruleSet = [];

    public int maxTimes;
    public string cooldown = "";

    public int[] RuleSet => ruleSet;
    public int MaxTimes => maxTimes;
    public string Cooldown => cooldown;
}

public enum PurchasabilityTokenType { Always, Events, Never }

[ConfigType("couponResetSchedule")]
public sealed class CouponConfig : ConfigObject
{
    public string couponPurchasableTag = "";
    public string purchasability = "";

    public string CouponPurchasableTag => couponPurchasableTag;

    /// <summary>When coupons can be bought for tokens.</summary>
    public PurchasabilityTokenType Purchasability =>
        Enum.TryParse(purchasability, ignoreCase: true, out PurchasabilityTokenType parsed) ? parsed : PurchasabilityTokenType.Always;
}
