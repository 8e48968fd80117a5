namespace Harbinet.Analytics.Events;

public sealed record GlobalOpenapp(string? deeplink = null) : AnalyticsEvent("global", "open app")
{
    public static GlobalOpenapp Instance => new();
    public static GlobalOpenapp GetWith(string? deeplink = null) => new(deeplink);
    public GlobalOpenapp WithDeeplink(string? value) => this with { deeplink = value };
}

public sealed record GlobalAccessflow(string access_flow_id, string curr_step, string prev_step) : AnalyticsEvent("global", "access flow")
{
    public static GlobalAccessflow GetWith(string access_flow_id, string curr_step, string prev_step) =>
        new(access_flow_id, curr_step, prev_step);
}

public sealed record GlobalNotification(string notification_id, string? notification_campaign = null, string? notification_type = null)
    : AnalyticsEvent("global", "notification")
{
    public static GlobalNotification GetWith(
        string notification_id, string? notification_campaign = null, string? notification_type = null) =>
        new(notification_id, notification_campaign, notification_type);
    public GlobalNotification WithNotificationCampaign(string? value) => this with { notification_campaign = value };
    public GlobalNotification WithNotificationType(string? value) => this with { notification_type = value };
}

public sealed record NavigationOpenelement(string element_id) : AnalyticsEvent("navigation", "open element")
{
    public static NavigationOpenelement GetWith(string element_id) => new(element_id);
}

public sealed record NavigationClickelement(string element_id) : AnalyticsEvent("navigation", "click element")
{
    public static NavigationClickelement GetWith(string element_id) => new(element_id);
}

public sealed record GlobalOpenlink(string deeplink) : AnalyticsEvent("global", "open link")
{
    public static GlobalOpenlink GetWith(string deeplink) => new(deeplink);
}

public sealed record GlobalAdvconsent(bool consent_required, bool minimum_required) : AnalyticsEvent("global", "adv consent", "1-1-0")
{
    public static GlobalAdvconsent GetWith(bool consent_required, bool minimum_required) => new(consent_required, minimum_required);
}

public sealed record NotificationConsent(bool is_allowed) : AnalyticsEvent("global", "notification consent")
{
    public static NotificationConsent GetWith(bool is_allowed) => new(is_allowed);
}

public sealed record GlobalRating(long rating, GlobalRating_RatingType rating_type, string? trigger_id = null)
    : AnalyticsEvent("global", "rating", "1-2-0")
{
    public static GlobalRating GetWith(long rating, GlobalRating_RatingType rating_type, string? trigger_id = null) =>
        new(rating, rating_type, trigger_id);
    public GlobalRating WithTriggerId(string? value) => this with { trigger_id = value };
}

public enum GlobalRating_RatingType { store, feedback, yes_no }

public sealed record HelpdeskSendmessage() : AnalyticsEvent("helpdesk", "send message")
{
    public static HelpdeskSendmessage Instance => new();
}
