using Harbinet.Competition;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class CompetitionLocator
{
    extension(ServiceLocator)
    {
        [AtStart]
        public static UserGradeChampionshipDataHandler UserGradeChampionshipDataHandler => Kept<UserGradeChampionshipDataHandler>();
        [AtStart]
        public static TrophiesManager TrophiesManager => Downloader<TrophiesManager>(static it => it.bundleGroup = BundleGroup.Tournaments);
        public static OnChampionshipTutorialGameEvent ChampionshipTutorialEvent => Kept<OnChampionshipTutorialGameEvent>();
        [AtStart] static ChampionshipListener ChampionshipListener => Attached<ChampionshipListener>();
    }
}
