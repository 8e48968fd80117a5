using Harbinet.Club;
using Harbinet.Foundation;

namespace Harbinet.Social;

// Answers that carry the game's own models; their requests are with the protocol.

public sealed class Club_GetByIdEventDataOutput : ClubAnswer
{
    [Stored("club")] public ZivazoClubData? Club { get; set; }
}

public sealed class Club_MyClubInfoEventDataOutput : ClubAnswer
{
    [Stored("club")] public ZivazoClubData? Club { get; set; }
}

public sealed class FindPlayerEventDataOutput : BaseDataOutput
{
    [Stored("player")] public List<RuzuraDeze> Player { get; set; } = [];
}

public sealed class GetFriendsEventDataOutput : BaseDataOutput
{
    [Stored("friends")] public List<RuzuraDeze> Friends { get; set; } = [];
}

public sealed class GetNotificationsEventDataOutput : BaseDataOutput
{
    [Stored("friendRequests")] public List<ZivazoFriendRequestNotification> FriendRequests { get; set; } = [];
}

public sealed class GetUserProfileEventDataOutput : BaseDataOutput
{
    [Stored("profile")] public RuzuraDeze? Profile { get; set; }
}

public sealed class GetUsersInformationEventDataOutput : BaseDataOutput
{
    [Stored("users")] public List<RuzuraDeze> Users { get; set; } = [];
}

public sealed class Club_NotificationsEventDataOutput : BaseDataOutput
{
    [Stored("messages")] public List<ClubNotification> Messages { get; set; } = [];
}
