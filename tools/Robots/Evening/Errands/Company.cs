using Harbinet.Protocol.Social;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Friends;

namespace Harbinet.Robots;

/// <summary>Friends, chats and duels.</summary>
static class Company
{
    public static IEnumerable<Func<bool>> MakeFriends(Guest guest)
    {
        string[] userIds = [guest.SomebodyElse];
        yield return guest.Chance.Next(6) switch
        {
            0 => guest.Ask(FriendOps.Delete, new FriendIds(userIds)),
            1 => guest.Ask(FriendOps.GetPending),
            2 => guest.Ask("User_GetUsersProfiles", new { userIds }),
            _ => guest.Ask(FriendOps.Add, new AddFriendsRequest(userIds, onlyAccept: false)),
        };
    }

    public static IEnumerable<Func<bool>> Talk(Guest guest)
    {
        var toClub = guest.Club.Length > 0 && guest.Chance.Next(2) == 0;
        yield return guest.Ask(ChatSendMessageRequest.Call, new ChatSendMessageRequest
        {
            channelId = toClub ? guest.Club : guest.SomebodyElse, channelType = toClub ? ChannelKind.Group : ChannelKind.DirectMessage,
            messageType = nameof(MessageType.textual), messageContent = """{"message":"Well played!"}""",
        });
        yield return guest.Ask("Chat_DeletePlayerChat", new { friendId = guest.SomebodyElse });
        yield return guest.Ask(NotificationCalls.List, new { limit = 100 });
    }

    public static IEnumerable<Func<bool>> AskForADuel(Guest guest)
    {
        yield return guest.Ask("Duels_SendDuelRequest", new { otherUserId = guest.SomebodyElse });
    }
}
