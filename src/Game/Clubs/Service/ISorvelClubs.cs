using static Harbinet.Sorvel.Clubs.ClubsConstants;

namespace Harbinet.Sorvel.Clubs;

/// <summary>Clubs on the server. A refusal is an answer like others; without a club's id the player's own is meant.</summary>
public interface ISorvelClubs
{
    event Action? ClubsInitialized;
    event Action<ClubNotificationMessage>? OnClubShareReceived;
    event Action<ClubNotificationMessage>? OnClubAccepted;
    event Action<ClubNotificationMessage>? OnClubBan;
    event Action<ClubNotificationMessage>? OnClubKick;
    event Action<ClubNotificationMessage>? OnClubJoinRequest;
    event Action<ClubNotificationMessage>? OnClubPromote;
    event Action<ClubNotificationMessage>? OnClubDemote;
    event Action<ClubNotificationMessage>? OnClubChangeRole;
    event Action<ClubNotificationMessage>? OnClubChangeOwner;

    /// <summary>No news tell of it.</summary>
    event Action<ClubNotificationMessage>? OnClubUnban;
    event Action<ClubNotificationMessage>? OnClubUpdateData;
    event Action<ClubNotificationMessage>? OnClubJoin;
    event Action<ClubNotificationMessage>? OnClubLeave;

    /// <summary>Ends when the service hears news for the first time.</summary>
    Task Initialized { get; }

    /// <summary>Forgets these clubs, or all.</summary>
    void InvalidateCache(string[]? clubIds = null);

    Task<ClubsOperationResponse> CreateClub(ClubCreationData creationData);
    Task<ClubsOperationResponse> UpdateClub(ClubUpdateData updateData, string clubId = "");
    Task<ClubsOperationResponse> SetDailyMessage(string message, string clubId = "");
    Task<ClubsOperationResponse> ChangeOwner(string newOwnerId, string clubId = "");

    /// <summary>Joins an open club at once, and asks a private one.</summary>
    Task<ClubsOperationResponse> JoinRequest(string clubId, int skill = 0);

    Task<ClubsOperationResponse> JoinResponse(string userId, bool accepted, string clubId = "");
    Task<ClubsOperationResponse> Leave(string clubId = "");
    Task<ClubsOperationResponse> Kick(string userId, string clubId = "");
    Task<ClubsOperationResponse> Ban(string userId, string clubId = "");
    Task<ClubsOperationResponse> UnBan(string userId, string clubId = "");
    Task<ClubsOperationResponse> Promote(string userId, string clubId = "");
    Task<ClubsOperationResponse> Demote(string userId, string clubId = "");
    Task<ClubsOperationResponse> ChangeRole(string userId, string newRoleId, string clubId = "");

    /// <summary>Nothing after any failure, which is logged.</summary>
    /// <param name="userDetails">With what is known of every member.</param>
    Task<ClubData?> GetClubById(string clubId, bool userDetails = false, bool useCache = true);

    Task<List<ClubData>> GetClubsByIds(string[] clubIds, bool useCache = true);

    /// <summary>Nothing for somebody who isn't in the club.</summary>
    Task<Role?> GetMemberRole(ClubData clubData, string userId, ClubsConfig? config = null);

    Task<bool> CheckPermission(ClubData clubData, string userId, PermissionType permissionType);
    Task<bool> CheckPermissionOnUser(ClubData clubData, string userId, PermissionType permissionType, string userIdToChange);

    /// <summary>The player's own requests.</summary>
    Task<List<UserJoinRequestData>> GetUserJoinRequestPending(string userId, int limit = 0);

    Task<ClubsOperationResponse> RemoveAllUserJoinRequestPending(string userId);
    Task<ClubsOperationResponse> RemoveUserJoinRequestPending(string userId, string[] clubIds);

    /// <summary>The requests that wait for the club's answer.</summary>
    Task<List<ClubJoinRequestData>> GetClubJoinRequestPending(string clubId, int limit = 0);

    Task<ClubsOperationResponse> RemoveAllClubJoinRequestPending(string clubId);
    Task<ClubsOperationResponse> RemoveClubJoinRequestPending(string clubId, string[] userIds);
    Task<ClubSearchResult> Search(string key, string? cursor = null);
    Task<List<ClubData>> GetSuggested(int skill = 0);
    Task<ClubsOperationResponse> ShareClub(string friendId, ClubShareCustomData? customData = null);
    Task<ClubsOperationResponse> AcceptClubShare(string clubId, int skill = 0);
    Task<List<ClubShareInfo>> GetSharesReceived(string userId);
    Task<ClubsConfig> GetClubConfig();
    Task<List<ClubShareInfo>> GetSharesSent(string userId);
}
