namespace Harbinet.Analytics.Events;

public sealed record EconomyAdv(
    string adv_source, string? admob_currency = null, string? admob_precision = null, double admob_value = 0, string? adv_type = null)
    : AnalyticsEvent("economy", "adv")
{
    public static EconomyAdv GetWith(
        string adv_source, string? admob_currency = null, string? admob_precision = null, double admob_value = 0,
        string? adv_type = null) => new(adv_source, admob_currency, admob_precision, admob_value, adv_type);
    public EconomyAdv WithAdmobCurrency(string? value) => this with { admob_currency = value };
    public EconomyAdv WithAdmobPrecision(string? value) => this with { admob_precision = value };
    public EconomyAdv WithAdmobValue(double value) => this with { admob_value = value };
    public EconomyAdv WithAdvType(string? value) => this with { adv_type = value };
}

public sealed record PrizePick(string prize_id, string? prize_type = null) : AnalyticsEvent("prize", "pick")
{
    public static PrizePick GetWith(string prize_id, string? prize_type = null) => new(prize_id, prize_type);
    public PrizePick WithPrizeType(string? value) => this with { prize_type = value };
}

public sealed record VirtualgoodUse(string item_id, string item_type) : AnalyticsEvent("virtual good", "use")
{
    public static VirtualgoodUse GetWith(string item_id, string item_type) => new(item_id, item_type);
}

public sealed record VipIncreaseduration(long duration, string reason) : AnalyticsEvent("vip", "increase duration", ofThisGame: true)
{
    public static VipIncreaseduration GetWith(long duration, string reason) => new(duration, reason);
}

public sealed record FactoryGetrecipe(FactoryGetrecipe_Ingredients[] ingredients)
    : AnalyticsEvent("factory", "get recipe", ofThisGame: true)
{
    public static FactoryGetrecipe GetWith(FactoryGetrecipe_Ingredients[] ingredients) => new(ingredients);
}

public readonly record struct FactoryGetrecipe_Ingredients(string name, long qty);

public sealed record FactoryStartrecipe(bool is_happyhour, string recipe_type) : AnalyticsEvent("factory", "start recipe", ofThisGame: true)
{
    public static FactoryStartrecipe GetWith(bool is_happyhour, string recipe_type) => new(is_happyhour, recipe_type);
}

public sealed record FactoryChangerecipe(bool is_happyhour, string recipe_type)
    : AnalyticsEvent("factory", "change recipe", ofThisGame: true)
{
    public static FactoryChangerecipe GetWith(bool is_happyhour, string recipe_type) => new(is_happyhour, recipe_type);
}

public sealed record FactoryRedeemrecipe(string recipe_type) : AnalyticsEvent("factory", "redeem recipe", ofThisGame: true)
{
    public static FactoryRedeemrecipe GetWith(string recipe_type) => new(recipe_type);
}

public sealed record SocialFriendremove(string user_id) : AnalyticsEvent("social", "friend remove")
{
    public static SocialFriendremove GetWith(string user_id) => new(user_id);
}

public sealed record SocialBlock(string user_id) : AnalyticsEvent("social", "block")
{
    public static SocialBlock GetWith(string user_id) => new(user_id);
}

public sealed record SocialUnblock(string user_id) : AnalyticsEvent("social", "unblock")
{
    public static SocialUnblock GetWith(string user_id) => new(user_id);
}

public sealed record SocialSendgift(string to) : AnalyticsEvent("social", "send gift")
{
    public static SocialSendgift GetWith(string to) => new(to);
}

public sealed record SocialReceivegift(string from) : AnalyticsEvent("social", "receive gift")
{
    public static SocialReceivegift GetWith(string from) => new(from);
}

public sealed record SpecialeventLeave(string special_event_id, string? special_event_type = null)
    : AnalyticsEvent("special event", "leave")
{
    public static SpecialeventLeave GetWith(string special_event_id, string? special_event_type = null) =>
        new(special_event_id, special_event_type);
    public SpecialeventLeave WithSpecialEventType(string? value) => this with { special_event_type = value };
}
