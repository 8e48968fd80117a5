using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.Multiplayer;

/// <summary>
/// Numbers the moves that this client sends, and hands over those that arrive strictly by number. A client has one move
/// under way at most, and only when it has taken all that it has seen.
/// </summary>
public sealed class GameActionHandler : IGameActionHandler, IDisposable, IFormattable
{
    static readonly ILogger Log = LogManager.GetLogger<GameActionHandler>();

    readonly IMoveHandler<GameActionMove> Handler;
    readonly Dictionary<int, GameActionMove> receivedMoves = [];

    /// <summary>The highest id received, or that of the own move under way.</summary>
    int maxIdSeen;

    int nextId = 1;

    public GameActionHandler(IMoveHandler<GameActionMove> handler)
    {
        Handler = handler ?? throw new ArgumentNullException(nameof(handler));
        handler.MoveReceived += OnMoveReceived;
        handler.MoveRejected += OnMoveRejected;
    }

    public bool Disposed { get; private set; }

    public Promise Send(MoveData data) => new((resolve, reject) =>
    {
        if (Disposed)
            throw new ObjectDisposedException(GetType().FullName, "this handler has been disposed. is match Over?");
        Log.Debug("Sending move {0}, max id seen = {1}, next id = {2}", data, maxIdSeen, nextId);
        if (maxIdSeen >= nextId)
            throw new MoveOutOfStepException();
        maxIdSeen = nextId;
        Handler.Send(new(nextId, data.Text, data.Binary, null)).Done(resolve, reject);
    });

    public bool TryReceive(out GameActionMove move)
    {
        move = null!;
        if (Disposed || !receivedMoves.Remove(nextId, out move!))
            return false;
        Handler.ConfirmAllMoveReceived(nextId++);
        return true;
    }

    public void Dispose()
    {
        Log.Verbose("Disposing {0}", GetType().FullName);
        Handler.MoveReceived -= OnMoveReceived;
        Handler.MoveRejected -= OnMoveRejected;
        Disposed = true;
    }

    public override string ToString() => ToString(null, null);

    /// <summary>"G" counts the waiting moves, "V" lists them.</summary>
    public string ToString(string? format, IFormatProvider? formatProvider)
    {
        var pending = format?.ToUpperInvariant() switch
        {
            null or "" or "G" => $"{receivedMoves.Count}",
            "V" => $"[{string.Join(",", receivedMoves.Select(move => $"{move.Key} -> {move.Value}"))}]",
            _ => throw new FormatException($"The {format} format string is not supported."),
        };
        return string.Create(formatProvider, $"[GameActionHandler: max id seen: {maxIdSeen}, next id: {nextId}, pending moves: {pending}]");
    }

    void OnMoveReceived(object? sender, SingleEventArgs<GameActionMove> move)
    {
        Log.Debug("Move {0} received from {1}", move, sender);
        if (move.Value.Id >= nextId && receivedMoves.TryAdd(move.Value.Id, move))
            maxIdSeen = Math.Max(maxIdSeen, move.Value.Id);
    }

    /// <summary>The id is free again, unless somebody else's move has taken it: with nobody else playing, none would ever come.</summary>
    void OnMoveRejected(object? sender, SingleEventArgs<GameActionMove> move)
    {
        if (move.Value.Id == nextId && receivedMoves.Count == 0)
            maxIdSeen = nextId - 1;
    }
}

/// <summary>A move came too late: another one is under way, or has arrived and waits to be taken.</summary>
public sealed class MoveOutOfStepException() : InvalidOperationException("cannot send a game action before previous one is received");

/// <summary>A <see cref="GameActionHandler"/> that takes its move handler with it when it goes.</summary>
public sealed class DisposingGameActionHandler(IMoveHandler<GameActionMove> moveHandler) : IGameActionHandler, IDisposable
{
    readonly GameActionHandler gameActionHandler = new(moveHandler);

    public bool Disposed => gameActionHandler.Disposed;

    public Promise Send(MoveData data) => gameActionHandler.Send(data);

    public bool TryReceive(out GameActionMove move) => gameActionHandler.TryReceive(out move);

    public void Dispose()
    {
        gameActionHandler.Dispose();
        (moveHandler as IDisposable)?.Dispose();
    }
}
