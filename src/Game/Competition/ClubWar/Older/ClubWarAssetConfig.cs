namespace Harbinet.TowerClubWar.Server;

/// <summary>How the tables look at which the war's battles are fought.</summary>
public sealed class ClubWarAssetConfig : BaseBundleConfig
{
    public TableLook? defaultTableTemplate;
    public TableLook? shadowTableTemplate;

    public TableLook? DefaultTableTemplate => defaultTableTemplate;
    public TableLook? ShadowTableTemplate => shadowTableTemplate;
}
