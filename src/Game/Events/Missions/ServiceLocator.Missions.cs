using Harbinet.DailyMissionsV2;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class MissionsLocator
{
    extension(ServiceLocator)
    {
        public static MissionsManager MissionsManager => Kept<MissionsManager>();
    }
}
