using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.Multiplayer;

/// <summary>One live match. Once it is no longer <see cref="Alive"/>, every other member fails.</summary>
public interface IGameSession
{
    /// <summary>The match's alias: its first id, which it keeps wherever it moves.</summary>
    string SessionId { get; }

    IGameActionHandler GameActionHandler { get; }
    IMoveHandler<ChatMove> ChatMoveHandler { get; }
    ITurnTimerHandler TurnTimerHandler { get; }
    IMatchStateHandler MatchStateHandler { get; }
    IConnectedPlayersHandler ConnectedPlayersHandler { get; }

    /// <summary>One value: the seed of the first deal.</summary>
    IReadOnlyList<int> MatchSeed { get; }

    Promise<string> RejoinData { get; }
    MatchArgs MatchArgs { get; }

    /// <summary>The live match has gone away.</summary>
    event EventHandler? Disposed;

    bool Alive { get; }
}

/// <summary>Carries the moves, which come back to every client in the same order, the sender's own included.</summary>
public interface IGameActionHandler
{
    bool Disposed { get; }

    /// <summary>Fails while a move is under way or one that was already seen has not been taken, and after the match.</summary>
    Promise Send(MoveData data);

    bool TryReceive(out GameActionMove move);
}

public interface IMoveHandler<T>
{
    Promise Send(T move);
    event EventHandler<SingleEventArgs<T>>? MoveReceived;

    /// <summary>The server has refused a move of this client.</summary>
    event EventHandler<SingleEventArgs<T>>? MoveRejected;

    /// <summary>Every move up to this id has been taken.</summary>
    void ConfirmAllMoveReceived(int upTo);
}

/// <summary>The turn's count-down, which the server runs.</summary>
public interface ITurnTimerHandler
{
    event EventHandler<SingleEventArgs<int>>? Countdown;
    event EventHandler? TurnTimeout;
    event EventHandler<TurnChangedEventArgs>? TurnChanged;

    /// <summary>Announces the turn, unless somebody already did.</summary>
    Promise<bool> SetTurnTimeout(int turnId, int timeout);

    /// <summary>The seconds left to the running turn; nothing before the first.</summary>
    int? LastValueReceived { get; }

    /// <summary>The running turn, for whoever begins to listen after it was announced.</summary>
    TurnChangedEventArgs? CurrentTurn { get; }
}

public sealed class TurnChangedEventArgs(int turnId, int timeout) : EventArgs
{
    public int TurnId { get; } = turnId;
    public int Timeout { get; } = timeout;
}

public interface IMatchStateHandler
{
    Handlers.MatchState CurrentState { get; }
    Promise<IMatchOverHandler> EndMatch(int rematchTimeout);
}

/// <summary>What goes on between the players of a match that is over.</summary>
public interface IMatchOverHandler
{
    event EventHandler<SingleEventArgs<int>>? RematchCountdown;

    /// <summary>Kept when everybody has asked or the time is up: whether this player is still in it.</summary>
    Promise<bool> RematchReady { get; }

    Promise<bool> AskRematch();
    bool Alive { get; }
}

public interface IConnectedPlayersHandler
{
    /// <summary>The players by seat.</summary>
    IReadOnlyList<Player> MatchOrder { get; }

    /// <summary>The seats of people, here or away.</summary>
    int Humans { get; }

    int ConnectedHumans { get; }

    /// <summary>The local player's seat.</summary>
    int MyPeerId { get; }

    int MatchOrderForPlayer(Player player);
    event EventHandler<PlayerStateChangedEventArgs>? PlayerStateChanged;
}

public sealed class PlayerStateChangedEventArgs(Player player, PlayerStatus oldStatus, PlayerStatus newStatus) : EventArgs
{
    public Player Player { get; } = player;
    public PlayerStatus OldStatus { get; } = oldStatus;
    public PlayerStatus NewStatus { get; } = newStatus;
}
