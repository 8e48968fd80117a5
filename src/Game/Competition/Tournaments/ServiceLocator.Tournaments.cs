using Harbinet.Tournament;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    [AtStart]
    public static MultiTournamentManager MultiTournamentManager
    {
        get => Downloader<MultiTournamentManager>(static it => it.bundleGroup = BundleGroup.Tournaments);
        set => Keep(value);
    }

    public static TrophiesDataGetter TrophiesDataGetter => Kept<TrophiesDataGetter>();
}
