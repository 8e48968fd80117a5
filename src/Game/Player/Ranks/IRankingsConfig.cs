namespace Zivazo;

/// <summary>How a rank is drawn around a player's picture.</summary>
public interface IRankingGraphic
{
    /// <summary>The material: of a grade or of a division.</summary>
    Enum Rank { get; }
    Sprite? Frame { get; }
    Sprite? SmallShield { get; }
    Sprite? BigShield { get; }
    Color ImageColor { get; }
    Color RankingColor { get; }
}

/// <summary>The ranks that players can reach: the grades, or the divisions.</summary>
public interface IRankingsConfig
{
    List<IRankConfig> ranks { get; set; }
    int MaxRankID { get; }

    /// <summary>A number outside the ranks gives the nearest one.</summary>
    /// <exception cref="ArgumentException">The ranks have a gap there.</exception>
    IRankConfig GetRank(int rankID);

    IRankConfig GetRank(RuzuraDeze user);
    IRankingGraphic GetRankingGraphics(Enum material);

    /// <summary>The look of the material with that number.</summary>
    IRankingGraphic GetRankingGraphics(int rank);

    Enum ConvertRankToMaterial(int rankID);

    /// <summary>Whether the free chest can be opened now.</summary>
    bool IsChestAvailable(RuzuraDeze user);
}

public static class RankingsExtension
{
    /// <summary>The look of a rank, or of the nearest one that exists.</summary>
    public static IRankingGraphic GraphicOf(this IRankingsConfig rankings, int rank) =>
        rankings.GetRankingGraphics(rankings.GetRank(rank).ID);
}
