using Harbinet.Events.Adventure;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static AdventureDataGetter AdventureDataGetter => Kept<AdventureDataGetter>();

    [AtStart] public static AdventureBundleDownloader AdventureBundleDownloader =>
        Downloader<AdventureBundleDownloader>(static it => it.bundleGroup = BundleGroup.Adventure);

    public static AdventureBundleConfig? AdventureBundleConfig => AdventureBundleDownloader.BundleConfig;
}
