using Harbinet.Social;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Friends;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class SocialLocator
{
    extension(ServiceLocator)
    {
        public static ISorvelFriends Friends => Services.Get<ISorvelFriends>();
        public static ISorvelChat Chat => Services.Get<ISorvelChat>();
        public static FriendReloadEvent FriendReloadEvent => Kept<FriendReloadEvent>();
        public static ChatDataGetter ChatDataGetter => Kept<ChatDataGetter>();
        public static FriendChatManager FriendChatManager => Attached<FriendChatManager>();
    }
}
