using Harbinet.Foundation;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer.Handlers;

/// <summary>Delivers the game's moves in the order of their ids, each once, and asks the server for those that it has missed.</summary>
public sealed class SorvelGameActionMoveHandlerAsync : SorvelMoveHandlerAsync<GameActionMove>
{
    /// <summary>Moves that have come before their turn, by id.</summary>
    readonly Dictionary<int, GameActionMove> orderedMoves = [];

    int lastMoveId;

    public SorvelGameActionMoveHandlerAsync(ISorvelMultiplayerService multiplayer) : base(OpCodeGroup.Move, reliable: true, multiplayer) =>
        _multiplayer.Reconnected += RequestRestore;

    public override void Dispose()
    {
        _multiplayer.Reconnected -= RequestRestore;
        base.Dispose();
    }

    protected override ISorvelData Serialize(GameActionMove move) => Write(new SorvelData().SetInt(1, move.Id), 2, move);

    protected override GameActionMove Deserialize(ISorvelData data, Player? sender) =>
        new(data.GetInt(1) ?? throw new FormatException("It has no id."), data.GetString(2), Bytes(data.GetString(3)), sender);

    protected override void OnArrived(GameActionMove move)
    {
        if (move.Id <= lastMoveId)
            return;
        var isFirstOfAll = lastMoveId == 0 && orderedMoves.Count == 0;
        orderedMoves.TryAdd(move.Id, move);
        if (move.Id > lastMoveId + 1)
        {
            Log.Debug("[MOVE HANDLER] received out-of-order move {0}", move);
            // Later gaps come from a lost connection only, after which the moves are asked for anyway.
            RequestRestore(isFirstOfAll);
        }

        while (orderedMoves.Remove(lastMoveId + 1, out var next))
        {
            lastMoveId++;
            Deliver(next);
        }
    }

    void RequestRestore(bool wanted)
    {
        if (!wanted || _multiplayer.CurrentMatch is null)
            return;
        Log.Info("[MOVE HANDLER] Requesting move restore (last move id: {0})", lastMoveId);
        _multiplayer.SendMatchStateAsync(OpCodes.RestoreMoves, new SorvelData().SetInt(1, 1).SetInt(2, lastMoveId)).Forget();
    }
}
