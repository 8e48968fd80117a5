namespace Harbinet.Analytics.Events;

public sealed record SocialAccept(string from, string game_rule, string game_table) : AnalyticsEvent("social", "accept")
{
    public static SocialAccept GetWith(string from, string game_rule, string game_table) => new(from, game_rule, game_table);
}

public sealed record SocialDecline(string from, string game_rule, string game_table) : AnalyticsEvent("social", "decline")
{
    public static SocialDecline GetWith(string from, string game_rule, string game_table) => new(from, game_rule, game_table);
}

public sealed record SocialInvite(string game_rule, string game_table, string to, string? invite_type = null)
    : AnalyticsEvent("social", "invite")
{
    public static SocialInvite GetWith(string game_rule, string game_table, string to, string? invite_type = null) =>
        new(game_rule, game_table, to, invite_type);
    public SocialInvite WithInviteType(string? value) => this with { invite_type = value };
}

public sealed record SocialFriendrequest(string to) : AnalyticsEvent("social", "friend request")
{
    public static SocialFriendrequest GetWith(string to) => new(to);
}

public sealed record SocialFriendaccept(string from) : AnalyticsEvent("social", "friend accept")
{
    public static SocialFriendaccept GetWith(string from) => new(from);
}

public sealed record SocialFrienddecline(string from) : AnalyticsEvent("social", "friend decline")
{
    public static SocialFrienddecline GetWith(string from) => new(from);
}

public sealed record SocialReport(string user_id, string? reason = null) : AnalyticsEvent("social", "report", "1-1-0")
{
    public static SocialReport GetWith(string user_id, string? reason = null) => new(user_id, reason);
    public SocialReport WithReason(string? value) => this with { reason = value };
}

public sealed record SocialSendmessage(string to) : AnalyticsEvent("social", "send message")
{
    public static SocialSendmessage GetWith(string to) => new(to);
}

public sealed record SocialReferral() : AnalyticsEvent("social", "referral")
{
    public static SocialReferral Instance => new();
}

public sealed record SocialReferred(string from) : AnalyticsEvent("social", "referred")
{
    public static SocialReferred GetWith(string from) => new(from);
}

public sealed record ProvocationSendemoji(string emoji_id, string emotion, string pack_id)
    : AnalyticsEvent("provocation", "send emoji", ofThisGame: true)
{
    public static ProvocationSendemoji GetWith(string emoji_id, string emotion, string pack_id) => new(emoji_id, emotion, pack_id);
}
