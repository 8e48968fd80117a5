using Harbinet.Multiplayer;
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>What "MatchScene" is opened with.</summary>
public sealed class MatchSceneContext(string? matchId, bool isChooseTableMatch) : ISceneContext
{
    public bool isAccessFlowGame;
    public GameTable? table;
    public string? specialEventId;

    /// <summary>Nothing for a match on this device.</summary>
    public IGameSession? gameSession;

    public MatchType matchType;
    public GameConfig? gameConfig;
    public string? tournamentId;

    /// <summary>What a video or a booster multiplies the coins by.</summary>
    public float multiplier = 1;

    public TableMultiplier? tableMultiplier;

    /// <summary>What the match has brought so far. After a return this begins with the deals before it.</summary>
    public MatchStatistics statistics = new();

    /// <summary>The id of the live match.</summary>
    public string? MatchId { get; set; } = matchId;

    public MatchRejoinData? MatchRejoinData { get; set; }
    public bool IsChooseTableMatch => isChooseTableMatch;
    public TableMultiplier TableMultiplier => tableMultiplier ??= new();
    public bool IsRejoin => MatchRejoinData is not null;
    public bool isTutorial => matchType == MatchType.TUTORIAL;
}
