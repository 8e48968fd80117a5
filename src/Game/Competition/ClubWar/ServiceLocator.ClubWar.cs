using Harbinet.ClubWarTower.V2;
using Harbinet.TowerClubWar.Server;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    [AtStart] public static ClubWarDataModel ClubWarDataModel => Attached<ClubWarDataModel>();

    public static ClubWarDataGetter TowerClubWarDataGetter => Kept<ClubWarDataGetter>();
}
