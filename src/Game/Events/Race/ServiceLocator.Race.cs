using Harbinet.Events;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class RaceLocator
{
    extension(ServiceLocator)
    {
        [AtStart] public static RaceManager RaceManager => Downloader<RaceManager>(static it => it.bundleGroup = BundleGroup.ClubRace);

        public static PersonalGoalsDataGetter HorseRaceGoalsDataGetter => Kept<PersonalGoalsDataGetter>();
    }
}
