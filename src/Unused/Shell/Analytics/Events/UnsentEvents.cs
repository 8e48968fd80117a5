namespace Harbinet.Analytics.Events;

public sealed record GlobalAchievement(string achievement_id) : AnalyticsEvent("global", "achievement")
{
    public static GlobalAchievement GetWith(string achievement_id) => new(achievement_id);
}

public sealed record GlobalTrackingconsent(bool is_allowed) : AnalyticsEvent("global", "tracking consent")
{
    public static GlobalTrackingconsent GetWith(bool is_allowed) => new(is_allowed);
}

public sealed record LogPing(string network_type, string ping) : AnalyticsEvent("log", "ping")
{
    public static LogPing GetWith(string network_type, string ping) => new(network_type, ping);
}
