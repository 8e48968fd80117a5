using Harbinet.LuckyWheel;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class LuckyWheelLocator
{
    extension(ServiceLocator)
    {
        public static LuckyWheelDataModel LuckyWheelDataModel => Kept<LuckyWheelDataModel>();

        public static LuckyWheelAssetBundle LuckyWheelAssetBundle => ServiceLocator.LuckyWheelPack.ConfigOrPackaged;

        [AtStart]
        static LuckyWheelBundleDownloader LuckyWheelPack =>
            Downloader<LuckyWheelBundleDownloader>(static it => it.bundleGroup = BundleGroup.LuckyWheel);
    }
}
