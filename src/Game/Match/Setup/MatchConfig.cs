using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

/// <summary>What kind of match it is; events and rewards depend on it. The numbers are the stored values.</summary>
public enum MatchType
{
    NORMAL = 0,
    TUTORIAL = 1,
    DEBUG = 2,
    STORY = 3,
    TOURNAMENT = 4,
    SUPER = 5,
    CLUB_WAR = 6,
    SUPERV2 = 7,
    CLUB_CHALLENGE = 8,
    CHRISTMASEVENT = 9,
    COUPON_FACTORY = 10,
    ADVENTURE = 11,
    DUEL = 12,
    MONTHLY_PASS = 13,
    BOT = 14,
    ADV = 15,
}

/// <summary>One match from its first deal to its last; every deal's game loop gets the same object.</summary>
public sealed class MatchConfig
{
    public bool isAccessFlowGame;

    /// <summary>The seat that starts the next deal; -1 leaves it to the seed.</summary>
    public int startingPlayer = -1;

    public string? specialEventId;

    /// <summary>Grows with every turn of the match and so numbers the turns.</summary>
    public int movesCounter;

    public string? matchId;
    public MatchStatistics matchStatistics = new();
    public int targetScore;
    public int seed;
    public GameMode gameMode;
    public MatchType matchType;
    public int numberOfPlayers = 4;
    public string? tournamentId;
}
