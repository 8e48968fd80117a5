namespace Harbinet.TowerClubWar.Server;

/// <summary>The war that is fought at tables of its own.</summary>
public sealed partial class ClubWarDataGetter
{
    public bool IsShadowWarEnabled => false;

    /// <summary>Won since the chooser's guide last told of them.</summary>
    public long SwordsGainedFromEndMatch { get; set; }
}
