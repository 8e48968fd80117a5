namespace Harbinet.Analytics.Events;

/// <summary>A diagnostic remark.</summary>
public sealed record LogIssue(string issue_message, string issue_type) : AnalyticsEvent
{
    public static LogIssue GetWith(string issue_message, string issue_type) =>
        new(issue_message, issue_type);
}

public sealed record MetagameTransaction(
    string item_name, long item_qty, string metagame_subtype, string metagame_type, string? transaction_id = null) : AnalyticsEvent
{
    public static MetagameTransaction GetWith(
        string item_name, long item_qty, string metagame_subtype, string metagame_type, string? transaction_id = null) =>
        new(item_name, item_qty, metagame_subtype, metagame_type, transaction_id);
}

public sealed record SocialFriendrequest(string to) : AnalyticsEvent
{
    public static SocialFriendrequest GetWith(string to) =>
        new(to);
}

public sealed record ProvocationSendemoji(string emoji_id, string emotion, string pack_id) : AnalyticsEvent
{
    public static ProvocationSendemoji GetWith(string emoji_id, string emotion, string pack_id) =>
        new(emoji_id, emotion, pack_id);
}

public sealed record SpecialeventProgress(long score, string special_event_id, string? special_event_type = null) : AnalyticsEvent
{
    public static SpecialeventProgress GetWith(long score, string special_event_id, string? special_event_type = null) =>
        new(score, special_event_id, special_event_type);
}

public sealed record SpecialeventContinue(
    long score, string special_event_id, string? continue_type = null, string? special_event_type = null) : AnalyticsEvent
{
    public static SpecialeventContinue GetWith(
        long score, string special_event_id, string? continue_type = null, string? special_event_type = null) =>
        new(score, special_event_id, continue_type, special_event_type);
}

public sealed record SpecialeventComplete(long score, string special_event_id, string? special_event_type = null) : AnalyticsEvent
{
    public static SpecialeventComplete GetWith(long score, string special_event_id, string? special_event_type = null) =>
        new(score, special_event_id, special_event_type);
}
