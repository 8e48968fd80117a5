using Harbinet.Foundation;
using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using EngineLog = Harbinet.Engine.Log;

namespace ZivazoV2;

/// <summary>
/// What the log tells of a deal. Anybody can read it while they play at a live table, so what others hold is told when the deal
/// is over.
/// </summary>
public partial class GameLoop
{
    readonly List<IGameStateChange> changesOfHands = [];

    /// <summary>The deal once more, for tests that put a <see cref="GameLoopLog"/> here. The game itself keeps no such record.</summary>
    public IGameLoopLog Log { get; set; } = new GameLoopNullLog();

    static void DebugLog(string message) => EngineLog.Info($"GAMELOOP: <color=green>{message}</color>");

    void LogPhase(string step)
    {
        var phase = game.GameState.gamePhase;
        var name = Enum.IsDefined(phase) ? phase.ToString() : "UNKNOWN";
        DebugLog($"<color=olive>{step}</color> Phase: <color=teal>{name} ({(int)phase})</color>");
    }

    void LogChange(IGameStateChange change, bool tellsHands = false)
    {
        if (tellsHands)
        {
            changesOfHands.Add(change);
            return;
        }

        EngineLog.Info($"GAMELOOP: <color=yellow>Game State Changed: <color=#aa5500ff>{change.GetType().Name}</color> {change}{InWords(change)}</color>");
        Record(change);
    }

    static string InWords(IGameStateChange change) => change switch
    {
        CardStateChange cards => $" {cards.affectedCards.Select(GameUtils.GetCardById).JoinToString()} from {PlaceOf(cards.fromZone)} to {PlaceOf(cards.toZone)}",
        RezivazoStateChange pair => $" of player {pair.playerID}",
        _ => "",
    };

    /// <summary>Players are counted from 0, as in all other lines; the names of the zones count them from 1.</summary>
    static string PlaceOf(int zone) => (ZoneId)zone switch
    {
        ZoneId.Deck => "the pack",
        ZoneId.Trick => "the trick",
        >= ZoneId.Player1Hand and <= ZoneId.Player4Hand => $"player {zone}'s hand",
        >= ZoneId.Player1CollectedCards and <= ZoneId.Player4CollectedCards =>
            $"player {zone - (int)ZoneId.Player1CollectedCards}'s tricks",
        _ => "the table",
    };

    void TellHands()
    {
        DebugLog("What the others held in this deal:");
        foreach (var change in changesOfHands)
            LogChange(change);
        changesOfHands.Clear();
    }

    /// <summary>Cards that go from the pack into somebody else's hand; the turned-up card is known.</summary>
    bool TellsHands(CardStateChange change) =>
        IsHand(change.toZone) && change.toZone != room.MyIndex && change.fromZone != (int)ZoneId.TurnedUpCardOnTable;

    void Record(IGameStateChange change)
    {
        var state = game.GameState;
        switch (change)
        {
            case CardStateChange cards: Log.CardStateChange(cards, state); break;
            case TurnStateChange turn: Log.TurnStateChange(turn, state); break;
            case CoincheTurnStateChange turn: Log.CoincheTurnStateChange(turn, state); break;
            case ContractChange bid: Log.ContractChange(bid, state); break;
            case GamePhaseChange phase: Log.GamePhaseChange(phase, state); break;
            case SuitChange suit: Log.SuitChange(suit, state); break;
            case TricksStateChange trick: Log.TricksStateChange(trick, state); break;
            case RezivazoStateChange pair: Log.RezivazoStateChange(pair, state); break;
            case EndGame end: Log.EndGame(end, state); break;
            case EndMatch end: Log.EndMatch(end, state); break;
        }
    }
}
