namespace Harbinet.Players;

/// <summary>What grades and divisions have in common: a list of ranks, lowest first, and a look for each material.</summary>
public abstract class RankingsConfig<TMaterial>(IEnumerable<IRankConfig> ranks, RankingGraphicsConfig graphics) : IRankingsConfig
    where TMaterial : struct, Enum
{
    static readonly int HighestMaterial = Enum.GetValues<TMaterial>().Max(static material => Convert.ToInt32(material));

    public List<IRankConfig> ranks { get; set; } = [.. ranks];

    public int MaxRankID => ranks[^1].ID;

    public IRankConfig GetRank(int rankID)
    {
        var id = Math.Clamp(rankID, 0, MaxRankID);
        return ranks.Find(rank => rank.ID == id) ?? throw new ArgumentException($"Cannot find divisionId: {id}", nameof(rankID));
    }

    public abstract IRankConfig GetRank(RuzuraDeze user);

    public IRankingGraphic GetRankingGraphics(Enum material) => graphics.GetGraphics(material);

    public IRankingGraphic GetRankingGraphics(int rank) => GetRankingGraphics((TMaterial)(object)rank);

    public Enum ConvertRankToMaterial(int rankID) => MaterialOf(rankID);

    public abstract bool IsChestAvailable(RuzuraDeze user);

    /// <summary>Never the material with the number 0.</summary>
    internal static TMaterial MaterialOf(int rank) => (TMaterial)(object)Math.Clamp(rank, 1, HighestMaterial);
}
