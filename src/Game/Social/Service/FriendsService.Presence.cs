using Harbinet.Players;
using Harbinet.Protocol;

namespace Harbinet.Sorvel.Friends;

/// <summary>Which friends are there.</summary>
public sealed partial class FriendsService
{
    /// <summary>In the order in which they were followed.</summary>
    readonly List<string> followed = [];

    readonly Dictionary<string, string> statuses = [];

    public string GetStatus(string userId) => statuses.GetValueOrDefault(userId, "");

    public void SetStatus(string status) => Publish(status).Forget();

    async Task Publish(string status)
    {
        if (news.Socket is not { } socket)
            return;
        await Frames.Until(() => socket.IsConnected);
        Log.Info($"setting status to {status}");
        socket.UpdateStatusAsync(status);
    }

    async Task FollowUsers(string[] userIds, bool notify)
    {
        if (userIds.Length == 0)
            return;
        await Frames.Until(() => news.Socket is not null);
        string[] fresh = [.. userIds.Except(followed)];
        followed.AddRange(fresh);
        foreach (var batch in fresh.Chunk(PresenceOps.MostFollowedAtOnce).DefaultIfEmpty([]))
        {
            try
            {
                ChangeUserPresence((await news.Socket!.FollowUsersAsync(batch)).Presences, [], notify);
            }
            catch (ServerUnreachableException)
            {
                // The socket follows them by itself when it is back.
            }
        }
    }

    async Task UnfollowUsers(string[] userIds, bool notify)
    {
        if (news.Socket is not { } socket || userIds.Length == 0)
            return;
        // The others may be followed for somebody else's sake: a club mate, say.
        string[] own = [.. userIds.Where(followed.Contains)];
        foreach (var batch in own.Chunk(PresenceOps.MostFollowedAtOnce))
        {
            try
            {
                await socket.UnfollowUsersAsync(batch);
            }
            catch (ServerUnreachableException)
            {
                // The server has forgotten all follows with the connection.
            }
        }

        if (!notify)
            return;
        foreach (var id in userIds)
        {
            followed.Remove(id);
            if (statuses.ContainsKey(id))
                statuses[id] = "";
            FriendStatusChanged?.Invoke(id, "");
        }
    }

    void ReceivedStatusPresence(StatusPresenceEvent change) => ChangeUserPresence(change.joins, change.leaves, notify: true);

    void ChangeUserPresence(StatusPresence[] joins, StatusPresence[] leaves, bool notify)
    {
        foreach (var join in joins)
            Set(join.UserId, join.Status, $"{join.UserId} has changed its status to {join.Status}");
        foreach (var leave in leaves.ExceptBy(joins.Select(static join => join.UserId), static leave => leave.UserId))
            Set(leave.UserId, "", $"{leave.UserId} has left its status");

        void Set(string userId, string status, string remark)
        {
            Log.Info(remark);
            statuses[userId] = status;
            if (notify)
                FriendStatusChanged?.Invoke(userId, status);
        }
    }
}
