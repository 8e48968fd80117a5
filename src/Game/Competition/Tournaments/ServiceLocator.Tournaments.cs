using Harbinet.Tournament;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class TournamentsLocator
{
    extension(ServiceLocator)
    {
        [AtStart]
        public static MultiTournamentManager MultiTournamentManager
        {
            get => Downloader<MultiTournamentManager>(static it => it.bundleGroup = BundleGroup.Tournaments);
            set => Keep(value);
        }

        public static TrophiesDataGetter TrophiesDataGetter => Kept<TrophiesDataGetter>();
    }
}
