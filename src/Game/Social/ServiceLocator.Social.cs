using Harbinet.Social;
using Harbinet.Sorvel.Friends;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    /// <summary>Without a friends service, screens leave out what would need one.</summary>
    public static bool HasFriends => Services.IsRegistered<ISorvelFriends>();

    public static ISorvelFriends Friends => Services.GetIfRegistered<ISorvelFriends>() ?? Kept<NoFriends>();
    public static FriendReloadEvent FriendReloadEvent => Kept<FriendReloadEvent>();
}
