namespace Zivazo;

/// <summary>The safe, which a share of every entry fills.</summary>
public sealed class SafeDataModel
{
    public long AccumulatedCoins { get; set; }
    public long AccumulatedTokens { get; set; }
    public long MaxCoins { get; set; }

    public RewardAmount[] GetStartMatchSafeContribution(GameTable table) => [];
}
