using Harbinet.DailyMissionsV2;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static MissionsManager MissionsManager => Kept<MissionsManager>();
}
