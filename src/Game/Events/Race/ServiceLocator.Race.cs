using Harbinet.Events;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    [AtStart] public static RaceManager RaceManager => Downloader<RaceManager>(static it => it.bundleGroup = BundleGroup.ClubRace);

    public static PersonalGoalsDataGetter HorseRaceGoalsDataGetter => Kept<PersonalGoalsDataGetter>();
}
