using Harbinet.Competition;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    [AtStart] public static UserGradeChampionshipDataHandler UserGradeChampionshipDataHandler => Kept<UserGradeChampionshipDataHandler>();
    [AtStart] public static TrophiesManager TrophiesManager => Downloader<TrophiesManager>(static it => it.bundleGroup = BundleGroup.Tournaments);
    public static OnChampionshipTutorialGameEvent ChampionshipTutorialEvent => Kept<OnChampionshipTutorialGameEvent>();
    [AtStart] static ChampionshipListener ChampionshipListener => Attached<ChampionshipListener>();
}
