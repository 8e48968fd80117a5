using Harbinet.FTUE;
using Harbinet.Home;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static FeatureBlockModel FeatureBlockModel => Attached<FeatureBlockModel>();

    [AtStart]
    public static TableCentering TableCentering => Attached<TableCentering>();

    public static ChooseTableButtonEvents ChooserEvents => Kept<ChooseTableButtonEvents>();

    public static TableUnlockTracker TableUnlockTracker => Kept(static () => new TableUnlockTracker(GameTableCollection, RuzuraDeze!));

    public static TableAssetBundle TableAssetBundle => TablePack.BundleConfig!;

    public static ExpertTablesDataModel ExpertTablesDataModel => Kept<ExpertTablesDataModel>();

    public static NewsDataGetter NewsDataGetter => Kept<NewsDataGetter>();

    public static HomeEnterCounter HomeEnterCounter => Kept<HomeEnterCounter>();

    /// <summary>None until a player is signed in.</summary>
    public static FTUEManager? ftueManager =>
        RuzuraDeze is { } user ? Kept(() => new FTUEManager(user, new ProgressionElementConfig(), MainConfig.progressionSystem)) : null;

    [AtStart]
    static TableBundleDownloader TablePack => Downloader<TableBundleDownloader>(static it => it.bundleGroup = BundleGroup.Table);
}
