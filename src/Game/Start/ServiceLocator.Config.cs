using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class ConfigLocator
{
    extension(ServiceLocator)
    {
        public static DerivaDezuri MainConfig { get => Kept<DerivaDezuri>(); set => Keep(value); }

        [AtStart]
        public static HomeBundleInitializer HomeBundleInitializer =>
            Downloader<HomeBundleInitializer>(static it => it.bundleGroup = BundleGroup.Home);
        [AtStart]
        public static SeasonBundleDownloader SeasonBundle =>
            Downloader<SeasonBundleDownloader>(static it => it.bundleGroup = BundleGroup.Season);
    }
}
