using Harbinet.Multiplayer;
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>What the device remembers of the last live match, so that a new start of the game can return to it.</summary>
public sealed class PersistentMatchSceneContext
{
    public bool isAccessFlowGame;
    public string matchId = "";
    public string tableId = "";
    public string? specialEventId;
    public MatchType matchType;
    public string? tournamentId;
    public float multiplier = 1;
    public TableMultiplier? tableMultiplier;
    public bool isChooseTableMatch;

    /// <summary>The statistics of the finished deals. The running one is played again from its start.</summary>
    public MatchStatistics statistics = new();

    public PersistentMatchSceneContext() { }

    public PersistentMatchSceneContext(MatchSceneContext context)
    {
        (matchId, tableId, matchType) = (context.MatchId ?? "", context.table?.ShortCode ?? "", context.matchType);
        (isAccessFlowGame, isChooseTableMatch) = (context.isAccessFlowGame, context.IsChooseTableMatch);
        (specialEventId, tournamentId) = (context.specialEventId, context.tournamentId);
        (multiplier, tableMultiplier, statistics) = (context.multiplier, context.TableMultiplier, context.statistics);
    }

    /// <summary>A match on one server is not given up by the next one on another.</summary>
    static string Key => ChosenServer.PreferenceKey("[PersistentMatchSceneContext]Context");

    public void Persist() => StoredRecord.Write(Key, this);

    /// <summary>The player doesn't want to return to this match, or can't.</summary>
    public static void GiveUp(string? matchId) => new PersistentMatchSceneContext { matchId = matchId ?? "" }.Persist();

    /// <summary>For a match against computers. The server would offer the last live one at each new start while it runs.</summary>
    public static void GiveUpLast() => GiveUp(GetContext().MatchId);

    /// <summary>Where the match was begun on another device, the server's notice must do.</summary>
    public static MatchSceneContext GetContext(MatchRejoinData notice)
    {
        var known = GetContext();
        return known.MatchId == notice.matchId ? known : notice.ToContext();
    }

    /// <summary>Without a stored match its id is empty.</summary>
    public static MatchSceneContext GetContext(IGameSession? session = null, GameConfig? config = null)
    {
        var stored = StoredRecord.Read<PersistentMatchSceneContext>(Key) ?? new();
        return new(stored.matchId, stored.isChooseTableMatch)
        {
            isAccessFlowGame = stored.isAccessFlowGame,
            table = ServiceLocator.GameTableCollection.Get(stored.tableId),
            specialEventId = OrNothing(stored.specialEventId),
            matchType = stored.matchType,
            tournamentId = OrNothing(stored.tournamentId),
            multiplier = stored.multiplier,
            tableMultiplier = stored.tableMultiplier,
            statistics = stored.statistics,
            gameSession = session,
            gameConfig = config,
        };
    }

    /// <summary>A missing text is stored as an empty one.</summary>
    static string? OrNothing(string? text) => string.IsNullOrEmpty(text) ? null : text;
}
