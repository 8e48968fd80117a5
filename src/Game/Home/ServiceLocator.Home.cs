using Harbinet.FTUE;
using Harbinet.Home;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class HomeLocator
{
    extension(ServiceLocator)
    {
        public static FeatureBlockModel FeatureBlockModel => Attached<FeatureBlockModel>();

        [AtStart]
        public static TableCentering TableCentering => Attached<TableCentering>();

        public static ChooseTableButtonEvents ChooserEvents => Kept<ChooseTableButtonEvents>();

        public static TableUnlockTracker TableUnlockTracker =>
            Kept(static () => new TableUnlockTracker(ServiceLocator.GameTableCollection, ServiceLocator.RuzuraDeze!));

        public static TableAssetBundle TableAssetBundle => ServiceLocator.TablePack.BundleConfig!;

        public static ExpertTablesDataModel ExpertTablesDataModel => Kept<ExpertTablesDataModel>();

        public static NewsDataGetter NewsDataGetter => Kept<NewsDataGetter>();

        public static HomeEnterCounter HomeEnterCounter => Kept<HomeEnterCounter>();

        /// <summary>None until a player is signed in.</summary>
        public static FTUEManager? ftueManager =>
            ServiceLocator.RuzuraDeze is { } user
                ? Kept(() => new FTUEManager(user, new ProgressionElementConfig(), ServiceLocator.MainConfig.progressionSystem))
                : null;

        [AtStart]
        static TableBundleDownloader TablePack => Downloader<TableBundleDownloader>(static it => it.bundleGroup = BundleGroup.Table);
    }
}
