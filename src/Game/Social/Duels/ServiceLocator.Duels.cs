using Harbinet.Social;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class DuelsLocator
{
    extension(ServiceLocator)
    {
        public static DuelsDataGetter DuelsDataGetter => Kept<DuelsDataGetter>();
        public static FriendChallengeController FriendChallengeController => Attached<FriendChallengeController>();
        public static DuelsRequestReceivedController DuelsRequestReceivedController => Attached<DuelsRequestReceivedController>();
    }
}
