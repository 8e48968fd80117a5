namespace Harbinet.TowerClubWar.Server;

/// <summary>Gets the look of the war's tables, while there is a war.</summary>
public sealed class TowerClubWarBundle : BaseBundleDownloader<ClubWarAssetConfig>
{
    public ClubWarDataGetter clubWarDataGetter = ServiceLocator.TowerClubWarDataGetter;

    public override string BundleAssetName =>
        ServiceLocator.MainConfig.bundles_name.tcw_table_tournament is { Length: > 0 } name ? name : DefaultBundleAssetName;

    public override string DefaultBundleAssetName => "club_war_tables";

    public override bool IsBundleDownloadNecessary =>
        clubWarDataGetter.CampaignState is not (ClubWarCampaignState.Closed or ClubWarCampaignState.NotInitialized);

    /// <summary>The table in the war's present look.</summary>
    public TableLook? TableTemplate =>
        clubWarDataGetter.IsShadowWarEnabled ? BundleConfig?.ShadowTableTemplate : BundleConfig?.DefaultTableTemplate;
}
