using Harbinet.Engine;

namespace Zivazo;

public interface IRankConfig
{
    int ID { get; }
}

/// <summary>How a rank is drawn around a player's picture.</summary>
public interface IRankingGraphic
{
    Enum Rank { get; }
    Sprite? Frame { get; }
    Sprite? SmallShield { get; }
    Sprite? BigShield { get; }
    Color ImageColor { get; }
    Color RankingColor { get; }
}

/// <summary>The ranks that players can reach.</summary>
public interface IRankingsConfig
{
    IRankConfig? GetRank(int rankId);
    IRankingGraphic? GetRankingGraphics(int rank);
}
