using Harbinet.Social;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static DuelsDataGetter DuelsDataGetter => Kept<DuelsDataGetter>();
    public static FriendChallengeController FriendChallengeController => Attached<FriendChallengeController>();
    public static DuelsRequestReceivedController DuelsRequestReceivedController => Attached<DuelsRequestReceivedController>();
}
