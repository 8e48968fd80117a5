using Harbinet.Events.Adventure;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class AdventureLocator
{
    extension(ServiceLocator)
    {
        public static AdventureDataGetter AdventureDataGetter => Kept<AdventureDataGetter>();

        [AtStart]
        public static AdventureBundleDownloader AdventureBundleDownloader =>
            Downloader<AdventureBundleDownloader>(static it => it.bundleGroup = BundleGroup.Adventure);

        public static AdventureBundleConfig? AdventureBundleConfig => ServiceLocator.AdventureBundleDownloader.BundleConfig;
    }
}
