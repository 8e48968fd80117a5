using System.Text.Json;
using Harbinet.Foundation;
using static Harbinet.Sorvel.Clubs.ClubsConstants;
using static Harbinet.Sorvel.Clubs.ClubsConstants.NotificationCodes;

namespace Harbinet.Sorvel.Clubs;

/// <inheritdoc cref="ISorvelClubs"/>
public sealed partial class ClubsService : ISorvelClubs
{
    readonly ISorvelClient _client;
    readonly SocketFollower news;
    Dictionary<string, ClubData> clubsCache = [];

    public ClubsService(ISorvelClient client)
    {
        _client = client;
        news = new(client, socket => socket.ReceivedNotification += ReceivedNotification,
            socket => socket.ReceivedNotification -= ReceivedNotification);
    }

    /// <summary>Nothing raises it: <see cref="Initialized"/> is what to wait for.</summary>
    public event Action? ClubsInitialized { add { } remove { } }

    public event Action<ClubNotificationMessage>? OnClubUnban { add { } remove { } }

    public event Action<ClubNotificationMessage>? OnClubShareReceived;
    public event Action<ClubNotificationMessage>? OnClubAccepted;
    public event Action<ClubNotificationMessage>? OnClubBan;
    public event Action<ClubNotificationMessage>? OnClubKick;
    public event Action<ClubNotificationMessage>? OnClubJoinRequest;
    public event Action<ClubNotificationMessage>? OnClubPromote;
    public event Action<ClubNotificationMessage>? OnClubDemote;
    public event Action<ClubNotificationMessage>? OnClubChangeRole;
    public event Action<ClubNotificationMessage>? OnClubChangeOwner;
    public event Action<ClubNotificationMessage>? OnClubUpdateData;
    public event Action<ClubNotificationMessage>? OnClubJoin;
    public event Action<ClubNotificationMessage>? OnClubLeave;

    public Task Initialized => news.Initialized;

    public void InvalidateCache(string[]? clubIds = null)
    {
        if (clubIds is not { Length: > 0 })
            clubsCache = [];
        foreach (var id in clubIds ?? [])
            clubsCache.Remove(id);
    }

    public async Task<ClubData?> GetClubById(string clubId, bool userDetails = false, bool useCache = true)
    {
        if (useCache && GetClubData(clubId) is { } known
            && (!userDetails || (known.members.Count > 0 && known.members.TrueForAll(static member => member.HasUserdata))))
            return known;
        try
        {
            var club = (await _client.RpcAsync<ClubGetClubByIdRequest, ClubsGetClubByIdResponse>(
                ClubsCalls.GetClubById, new(clubId, userDetails))).club;
            SaveClub(club);
            return club;
        }
        catch (Exception error)
        {
            Log.Exception(error, $"The club {clubId}");
            return null;
        }
    }

    public async Task<List<ClubData>> GetClubsByIds(string[] clubIds, bool useCache = true)
    {
        if (useCache && clubIds.All(clubsCache.ContainsKey))
            return [.. clubIds.Select(id => clubsCache[id])];
        var clubs =
            (await _client.RpcAsync<ClubGetClubsByIdsRequest, ClubsGetClubsByIdsResponse>(ClubsCalls.GetClubsByIds, new(clubIds))).clubs;
        clubs.ForEach(SaveClub);
        return clubs;
    }

    public async Task<Role?> GetMemberRole(ClubData clubData, string userId, ClubsConfig? config = null)
    {
        var id = GetMemberRoleId(clubData, userId);
        return (config ?? await GetClubConfig()).Roles.Find(role => role.id == id);
    }

    public async Task<bool> CheckPermission(ClubData clubData, string userId, PermissionType permissionType) =>
        (await GetMemberRole(clubData, userId))?.Allows(permissionType) == true;

    public async Task<bool> CheckPermissionOnUser(ClubData clubData, string userId, PermissionType permissionType, string userIdToChange)
    {
        var config = await GetClubConfig();
        return await GetMemberRole(clubData, userId, config) is { } actor
            && await GetMemberRole(clubData, userIdToChange, config) is { } target && actor.Allows(permissionType, target);
    }

    public Task<ClubsConfig> GetClubConfig() => Services.Get<ISorvelConfig>().GetConfig<ClubsConfig>("default");

    public void TearDown() => news.TearDown();

    static string? GetMemberRoleId(ClubData clubData, string userId) => clubData.members.Find(member => member.userId == userId)?.role;

    void ReceivedNotification(SorvelNotification notification)
    {
        var isOfClub = notification.Code is >= SHARE and <= LEAVE;
        // Any push may bring a club along; most bring none, and needn't be read.
        if (!isOfClub && !notification.Content.Contains("\"club\":{", StringComparison.Ordinal))
            return;
        ClubNotificationMessage message;
        try
        {
            message = RecordJson.Read<ClubNotificationMessage>(notification.Content);
        }
        catch (JsonException) when (!isOfClub)
        {
            return;
        }

        message.id = notification.Id;
        SaveClub(message.ClubData);
        (notification.Code switch
        {
            SHARE => OnClubShareReceived,
            ACCEPTED => OnClubAccepted,
            BAN => OnClubBan,
            KICK => OnClubKick,
            JOIN_REQUEST => OnClubJoinRequest,
            PROMOTE => OnClubPromote,
            DEMOTE => OnClubDemote,
            CHANGE_ROLE => OnClubChangeRole,
            CHANGE_OWNER => OnClubChangeOwner,
            UPDATE_DATA => OnClubUpdateData,
            JOIN => OnClubJoin,
            LEAVE => OnClubLeave,
            _ => null,
        })?.Invoke(message);
    }

    /// <summary>Members keep what was known of them where the new record says nothing.</summary>
    void SaveClub(ClubData? clubData)
    {
        if (clubData is null)
            return;
        if (GetClubData(clubData.id) is { members.Count: > 0 } known)
        {
            var userdata = known.members.ToDictionary(static member => member.userId, static member => member.userdata);
            foreach (var member in clubData.members.Where(static member => !member.HasUserdata))
                member.userdata = userdata.GetValueOrDefault(member.userId, "");
        }

        clubsCache[clubData.id] = clubData;
    }

    ClubData? GetClubData(string clubId) => clubsCache.GetValueOrDefault(clubId);
}
