using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Sorvel.Clubs;

// Without a club's id the player's own is meant, and a limit of 0 is none.

public static class ClubsCalls
{
    public const string Create = "Club_Create";
    public const string Update = "Club_Update";
    public const string ChangeOwner = "Club_ChangeOwner";
    public const string JoinRequest = "Club_JoinRequest";
    public const string JoinResponse = "Club_JoinResponse";
    public const string Leave = "Club_Leave";
    public const string Kick = "Club_Kick";
    public const string Ban = "Club_Ban";
    public const string UnBan = "Club_UnBan";
    public const string Promote = "Club_Promote";
    public const string Demote = "Club_Demote";
    public const string ChangeRole = "Club_ChangeRole";
    public const string GetClubById = "Club_GetClubById";
    public const string GetClubsByIds = "Club_GetClubsByIds";
    public const string GetUserRequests = "Club_GetUserJoinPendingRequest";
    public const string RemoveAllUserRequests = "Club_RemoveAllUserJoinRequestPending";
    public const string RemoveUserRequests = "Club_RemoveUserJoinRequestPending";
    public const string GetClubRequests = "Club_GetClubJoinPendingRequest";
    public const string RemoveAllClubRequests = "Club_RemoveAllClubJoinRequestPending";
    public const string RemoveClubRequests = "Club_RemoveClubJoinRequestPending";
    public const string Search = "Club_Search";
    public const string GetSuggested = "Club_GetSuggested";
    public const string Share = "Club_Share";
    public const string AcceptShare = "Club_ShareAccepted";
    public const string GetSharesReceived = "Club_GetShareReceived";
    public const string GetSharesSent = "Club_GetShareSent";
}

public sealed class ClubCreationRequest
{
    public ClubCreationData data = new();
}

public sealed class ClubUpdateRequest
{
    public string clubId = "";
    public ClubUpdateData data = new();
}

public sealed record ClubChangeOwnerRequest(string clubId, string newOwnerId);

/// <param name="skill">A claim: the server counts the player's tables itself.</param>
public sealed record ClubJoinRequest(string clubId, int skill);

public sealed record ClubJoinResponseRequest(string clubId, string userId, bool accepted);

public sealed record ClubLeaveRequest(string clubId);

public sealed record ClubKickRequest(string clubId, string userId);

public sealed record ClubBanRequest(string clubId, string userId);

public sealed record ClubUnBanRequest(string clubId, string userId);

public sealed record ClubPromoteRequest(string clubId, string userId);

public sealed record ClubDemoteRequest(string clubId, string userId);

public sealed record ClubChangeRoleRequest(string clubId, string userId, string newRoleId);

/// <param name="userDetails">A single club always comes with its members' user data.</param>
public sealed record ClubGetClubByIdRequest(string clubId, bool userDetails);

public sealed record ClubGetClubsByIdsRequest(string[] clubIds);

public sealed record ClubGetUserJoinRequestPendingRequest(string userId, int limit);

public sealed record ClubRemoveAllUserJoinRequestPendingRequest(string userId);

public sealed record ClubRemoveUserJoinRequestPendingRequest(string userId, string[] clubIds);

public sealed record ClubGetClubJoinRequestPendingRequest(string clubId, int limit);

public sealed record ClubRemoveAllClubJoinRequestPendingRequest(string clubId);

public sealed record ClubRemoveClubJoinRequestPendingRequest(string clubId, string[] userIds);

/// <param name="key">A piece of the name.</param>
/// <param name="cursor">From the page before.</param>
public sealed record ClubSearchRequest(string key, string? cursor);

public sealed record ClubGetSuggestedRequest(int skill);

public sealed record ClubShareRequest(string friendId, [property: Bound(1000)] string? customData);

public sealed record ClubShareAcceptRequest(string clubId, int skill);

public sealed record ClubGetSharesInfoRequest(string userId);

/// <summary>The answer to everything that changes something. A refusal is one too.</summary>
public sealed class ClubsOperationResponse
{
    [Stored("operationCompleted")] public bool OperationCompleted { get; init; }
    [Stored("errorCode")] public int ErrorCode { get; init; }
    [Stored("errorMessage")] public string ErrorMessage { get; init; } = "";

    /// <summary>The club as it is afterwards.</summary>
    [Stored("club")] public ClubData? Club { get; init; }

    /// <summary>Nothing for a code that the table lacks.</summary>
    public ClubsError.OperationError? Error => ClubsError.GetError(ErrorCode);

    public static ClubsOperationResponse Refused(int code) =>
        new() { ErrorCode = code, ErrorMessage = ClubsError.GetError(code)?.message ?? "" };
}

public sealed class ClubsGetClubByIdResponse
{
    public ClubData? club;
}

public sealed class ClubsGetClubsByIdsResponse
{
    public List<ClubData> clubs = [];
}

public sealed class ClubsGetUserJoinRequestPendingResponse
{
    public List<UserJoinRequestData> requests = [];
}

public sealed class ClubsGetClubJoinRequestPendingResponse
{
    public List<ClubJoinRequestData> requests = [];
}

public sealed class ClubsSearchResponse
{
    public ClubSearchResult result = new();
}

public sealed class ClubsGetSuggeestedResponse
{
    public List<ClubData> clubs = [];
}

public sealed class ClubsShareInfoResponse
{
    public List<ClubShareInfo> shares = [];
}

/// <summary>The player's own club.</summary>
public sealed class ClubsGetClubBaseDataInput : BaseDataInput
{
    /// <summary>Asks for the members' user data too. The answer has them in any case.</summary>
    public bool details;

    public override string EventName => "Club_GetMyClubData";
}

public sealed class ClubsGetClubBaseDataOutput : BaseDataOutput
{
    /// <summary>None for a player without a club.</summary>
    public ClubData? club;
}

/// <summary>A developer's: puts the player's own club into another league.</summary>
public sealed record SetClubLeagueRequest(string[] clubIds, int league);
