namespace Zivazo;

/// <summary>The war of the clubs' towers.</summary>
public sealed class ClubWarDataGetter
{
    public bool IsShadowWarEnabled => false;

    /// <summary>Won since the chooser's guide last told of them.</summary>
    public long SwordsGainedFromEndMatch { get; set; }
}
