namespace Harbinet.Analytics.Events;

public sealed record ClubAcceptrequest(string club_id, string from) : AnalyticsEvent("club", "accept request")
{
    public static ClubAcceptrequest GetWith(string club_id, string from) => new(club_id, from);
}

public sealed record ClubChangemembergrade(string club_id, string grade, string prev_grade, string user_id)
    : AnalyticsEvent("club", "change member grade")
{
    public static ClubChangemembergrade GetWith(string club_id, string grade, string prev_grade, string user_id) =>
        new(club_id, grade, prev_grade, user_id);
}

public sealed record ClubCreate(string club_description, string club_icon, string club_id, string club_name, string club_type)
    : AnalyticsEvent("club", "create")
{
    public static ClubCreate GetWith(string club_description, string club_icon, string club_id, string club_name, string club_type) =>
        new(club_description, club_icon, club_id, club_name, club_type);
}

public sealed record ClubDeclinerequest(string club_id, string from) : AnalyticsEvent("club", "decline request")
{
    public static ClubDeclinerequest GetWith(string club_id, string from) => new(club_id, from);
}

public sealed record ClubEdit(
    string club_id, string? club_description = null, string? club_icon = null, string? club_min_league = null, string? club_name = null,
    string? club_type = null) : AnalyticsEvent("club", "edit", "1-0-1")
{
    public static ClubEdit GetWith(
        string club_id, string? club_description = null, string? club_icon = null, string? club_min_league = null,
        string? club_name = null, string? club_type = null) =>
        new(club_id, club_description, club_icon, club_min_league, club_name, club_type);
    public ClubEdit WithClubDescription(string? value) => this with { club_description = value };
    public ClubEdit WithClubIcon(string? value) => this with { club_icon = value };
    public ClubEdit WithClubMinLeague(string? value) => this with { club_min_league = value };
    public ClubEdit WithClubName(string? value) => this with { club_name = value };
    public ClubEdit WithClubType(string? value) => this with { club_type = value };
}

public sealed record ClubJoin(string club_id) : AnalyticsEvent("club", "join")
{
    public static ClubJoin GetWith(string club_id) => new(club_id);
}

public sealed record ClubKick(string club_id, string player_kicked) : AnalyticsEvent("club", "kick")
{
    public static ClubKick GetWith(string club_id, string player_kicked) => new(club_id, player_kicked);
}

public sealed record ClubLeave(string club_id) : AnalyticsEvent("club", "leave")
{
    public static ClubLeave GetWith(string club_id) => new(club_id);
}

public sealed record ClubRequestjoin(string club_id) : AnalyticsEvent("club", "request join")
{
    public static ClubRequestjoin GetWith(string club_id) => new(club_id);
}

public sealed record ClubShare(string club_id, string to) : AnalyticsEvent("club", "share")
{
    public static ClubShare GetWith(string club_id, string to) => new(club_id, to);
}

public sealed record ClubTransferownership(string club_id, string new_owner) : AnalyticsEvent("club", "transfer ownership")
{
    public static ClubTransferownership GetWith(string club_id, string new_owner) => new(club_id, new_owner);
}

public sealed record ClubSendmessage(string message_type, string to) : AnalyticsEvent("club", "send message", ofThisGame: true)
{
    public static ClubSendmessage GetWith(string message_type, string to) => new(message_type, to);
}

public sealed record ClubBulletinpost() : AnalyticsEvent("club", "bulletin post")
{
    public static ClubBulletinpost Instance => new();
}

public sealed record DonationRequest(string currency, string from_user_id, string? request_id = null)
    : AnalyticsEvent("donation", "request")
{
    public static DonationRequest GetWith(string currency, string from_user_id, string? request_id = null) =>
        new(currency, from_user_id, request_id);
    public DonationRequest WithRequestId(string? value) => this with { request_id = value };
}

public sealed record DonationDonate(string currency, string to_user_id, string? request_id = null) : AnalyticsEvent("donation", "donate")
{
    public static DonationDonate GetWith(string currency, string to_user_id, string? request_id = null) =>
        new(currency, to_user_id, request_id);
    public DonationDonate WithRequestId(string? value) => this with { request_id = value };
}
