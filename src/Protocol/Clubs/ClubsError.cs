namespace Harbinet.Sorvel.Clubs;

/// <summary>Why the server refuses to do something with a club.</summary>
public sealed class ClubsError
{
    public const int GENERIC = 999, NOT_HAVE_CLUB = 100, ALREADY_HAVE_CLUB = 101, NOT_ENOUGH_JOIN_SKILL = 102,
        MAX_MEMBERS = 103, MAX_ROLE = 104;
    public const int NOT_HAVE_PERMISSIONS = 105, OWNER_CANNOT_LEAVE_THE_CLUB = 106, MAX_JOIN_REQUEST = 108, NAME_INVALID = 109,
        DESCRIPTION_INVALID = 110;
    public const int TOO_MANY_SHARE_SENT = 111, TOO_MANY_SHARE_RECEIVED = 112, SHARE_ALREADY_SENT = 113, SHARE_NOT_FOUND = 114,
        NOT_ENOUGH_CURRENCY = 115;
    public const int JOIN_REQUEST_ALREADY_ACTIVE = 116, JOIN_REQUEST_NOT_FOUND = 117, BANNED_FROM_CLUB = 119, CLUB_IS_DEAD = 120;

    static readonly OperationError[] Table =
    [
        new("GENERIC", GENERIC, "Unknown error", "sorvel_clubs_error_unknow"),
        new("NOT_HAVE_CLUB", NOT_HAVE_CLUB, "User not have club", "sorvel_clubs_error_not_have_club"),
        new("ALREADY_HAVE_CLUB", ALREADY_HAVE_CLUB, "User already have club", "sorvel_clubs_error_already_have_club"),
        new("NOT_ENOUGH_JOIN_SKILL", NOT_ENOUGH_JOIN_SKILL, "User skill is not enough to join", "sorvel_clubs_error_not_enough_join_skill"),
        new("MAX_MEMBERS", MAX_MEMBERS, "Club is full", "sorvel_clubs_error_club_full"),
        new("MAX_ROLE", MAX_ROLE, "Cannot add more user to this role", "sorvel_clubs_error_max_role"),
        new("NOT_HAVE_PERMISSIONS", NOT_HAVE_PERMISSIONS, "Don't have permissions to do this action",
            "sorvel_clubs_error_not_have_permissions"),
        new("OWNER_CANNOT_LEAVE_THE_CLUB", OWNER_CANNOT_LEAVE_THE_CLUB,
            "You must assign the ownership to another member before leaving the club", "sorvel_clubs_error_owner_cannot_leave_the_club"),
        new("EVENTS_GOING_ON", 107, "Cannot procede because events still going", "sorvel_clubs_error_events_still_going_on"),
        new("MAX_JOIN_REQUEST", MAX_JOIN_REQUEST, "Cannot send other join requests", "sorvel_clubs_error_max_join_requests"),
        new("NAME_INVALID", NAME_INVALID, "The name is invalid", "sorvel_clubs_error_invalid_name"),
        new("DESCRIPTION_INVALID", DESCRIPTION_INVALID, "The description is invalid", "sorvel_clubs_error_invalid_description"),
        new("TOO_MANY_SHARE_SENT", TOO_MANY_SHARE_SENT, "Sent too many shares", "sorvel_clubs_error_max_share_sent"),
        new("TOO_MANY_SHARE_RECEVEID", TOO_MANY_SHARE_RECEIVED, "Received too many shares", "sorvel_clubs_error_max_share_received"),
        new("SHARE_ALREADY_SENT", SHARE_ALREADY_SENT, "Share already sent to this user", "sorvel_clubs_error_share_already_sent"),
        new("SHARE_NOT_FOUND", SHARE_NOT_FOUND, "Share not found", "sorvel_clubs_error_share_not_found"),
        new("NOT_ENOUGH_CURRENCY", NOT_ENOUGH_CURRENCY, "Cannot purchase the club", "sorvel_clubs_error_not_enough_currency"),
        new("JOIN_REQUEST_ALREADY_ACTIVE", JOIN_REQUEST_ALREADY_ACTIVE,
            "User already have a join request with this club", "sorvel_clubs_error_join_request_already_active"),
        new("JOIN_REQUEST_NOT_FOUND", JOIN_REQUEST_NOT_FOUND, "Join request not found", "sorvel_clubs_error_join_request_not_found"),
        new("JOIN_REQUEST_ALREADY_ACCEPTED", 118, "Join request already accepted", "sorvel_clubs_error_join_request_already_accepted"),
        new("BANNED_FROM_CLUB", BANNED_FROM_CLUB, "User is already banned from this club", "sorvel_clubs_error_user_banned"),
        new("CLUB_IS_DEAD", CLUB_IS_DEAD, "The club is dead", "sorvel_clubs_error_dead_club"),
    ];

    public int errorCode;

    public OperationError? Error => GetError(errorCode);

    public static IReadOnlyList<OperationError> GetClubErrors() => Table;

    /// <summary>Nothing for a code that the table lacks, 0 among them.</summary>
    public static OperationError? GetError(int code) => Array.Find(Table, error => error.code == code);

    /// <param name="traslationKey">The key of a text for the player.</param>
    public sealed record OperationError(string id, int code, string message, string traslationKey);
}
