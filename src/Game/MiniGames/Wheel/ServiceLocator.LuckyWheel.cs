using Harbinet.LuckyWheel;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static LuckyWheelDataModel LuckyWheelDataModel => Kept<LuckyWheelDataModel>();

    public static LuckyWheelAssetBundle LuckyWheelAssetBundle => LuckyWheelPack.ConfigOrPackaged;

    [AtStart] static LuckyWheelBundleDownloader LuckyWheelPack => Downloader<LuckyWheelBundleDownloader>(static it => it.bundleGroup = BundleGroup.LuckyWheel);
}
