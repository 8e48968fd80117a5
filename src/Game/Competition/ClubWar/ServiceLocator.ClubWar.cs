using Harbinet.ClubWarTower.V2;
using Harbinet.TowerClubWar.Server;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class ClubWarLocator
{
    extension(ServiceLocator)
    {
        [AtStart] public static ClubWarDataModel ClubWarDataModel => Attached<ClubWarDataModel>();

        /// <summary>For the older screens.</summary>
        public static ClubWarDataGetter TowerClubWarDataGetter => Kept<ClubWarDataGetter>();

        [AtStart]
        public static TowerClubWarBundle TowerClubWarBundle =>
            Downloader<TowerClubWarBundle>(static it => it.bundleGroup = BundleGroup.ClubWar);
    }
}
