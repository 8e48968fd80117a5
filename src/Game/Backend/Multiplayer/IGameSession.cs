using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.Multiplayer;

/// <summary>One live match.</summary>
public interface IGameSession
{
    IGameActionHandler GameActionHandler { get; }
    IMoveHandler<ChatMove> ChatMoveHandler { get; }
    ITurnTimerHandler TurnTimerHandler { get; }
    IMatchStateHandler MatchStateHandler { get; }
    IConnectedPlayersHandler ConnectedPlayersHandler { get; }

    bool Alive { get; }

    /// <summary>The live match has gone away.</summary>
    event EventHandler? Disposed;
}

/// <summary>Carries the moves, which come back to every client in the same order, the sender's own included.</summary>
public interface IGameActionHandler
{
    /// <summary>Fails while a move that was already seen has not been taken, and after the match.</summary>
    Promise Send(MoveData data);

    bool TryReceive(out GameActionMove move);
}

public interface IMoveHandler<T>
{
    Promise Send(T move);
    event EventHandler<SingleEventArgs<T>>? MoveReceived;
}

/// <summary>The turn's count-down, which the server runs.</summary>
public interface ITurnTimerHandler
{
    event EventHandler<SingleEventArgs<int>>? Countdown;
    event EventHandler? TurnTimeout;
    event EventHandler<TurnChangedEventArgs>? TurnChanged;

    /// <summary>Announces the turn, unless somebody already did.</summary>
    Promise<bool> SetTurnTimeout(int turnId, int timeout);
}

public sealed class TurnChangedEventArgs(int turnId, int timeout) : EventArgs
{
    public int TurnId { get; } = turnId;
    public int Timeout { get; } = timeout;
}

public interface IMatchStateHandler
{
    Promise<IMatchOverHandler> EndMatch(int rematchTimeout);
}

/// <summary>What goes on between the players of a match that is over.</summary>
public interface IMatchOverHandler;

public interface IConnectedPlayersHandler
{
    /// <summary>The players by seat.</summary>
    IReadOnlyList<Player> MatchOrder { get; }

    int MatchOrderForPlayer(Player player);
    event EventHandler<PlayerStateChangedEventArgs>? PlayerStateChanged;
}

public sealed class PlayerStateChangedEventArgs(Player player, PlayerStatus oldStatus, PlayerStatus newStatus) : EventArgs
{
    public Player Player { get; } = player;
    public PlayerStatus OldStatus { get; } = oldStatus;
    public PlayerStatus NewStatus { get; } = newStatus;
}
