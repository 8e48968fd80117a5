using Harbinet.Protocol.Social;
using Harbinet.Sorvel.Friends;

namespace Harbinet.Backend;

public static partial class SorvelClientExtensions
{
    /// <summary>The notifications that the server keeps for the player, the oldest first.</summary>
    public static Task<NotificationList> ListNotificationsAsync(this ISorvelClient client, int limit, string? cacheableCursor = null) =>
        client.RpcAsync<ListNotificationsRequest, NotificationList>(NotificationCalls.List, new(limit, cacheableCursor));

    public static Task DeleteNotificationsAsync(this ISorvelClient client, IEnumerable<string> notificationIds) =>
        client.RpcAsync(NotificationCalls.Delete, new DeleteNotificationsRequest([.. notificationIds]));

    public static Task<ChannelMessageList> ListChannelMessagesAsync(
        this ISorvelClient client, string channelId, int limit, bool forward, string? cursor) =>
        client.RpcAsync<ListChannelRequest, ChannelMessageList>(ChannelOps.List, new(channelId, limit, forward, cursor));

    /// <summary>Asks them, or accepts those who have asked.</summary>
    /// <param name="onlyAccept">Nobody is asked: whoever has taken a request back is refused.</param>
    public static Task<CanAddFriendsResponse> AddFriendsAsync(this ISorvelClient client, string[] userIds, bool onlyAccept = false) =>
        client.RpcAsync<AddFriendsRequest, CanAddFriendsResponse>(FriendOps.Add, new(userIds, onlyAccept));

    public static Task DeleteFriendsAsync(this ISorvelClient client, string[] userIds) =>
        client.RpcAsync(FriendOps.Delete, new FriendIds(userIds));

    public static Task BlockFriendsAsync(this ISorvelClient client, string[] userIds) =>
        client.RpcAsync(FriendOps.Block, new FriendIds(userIds));
}
