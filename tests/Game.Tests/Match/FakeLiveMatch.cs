/*
 * Stands in for a multiplayer session, its handlers and the connection status in one object, so a
 * test can play the server's part. Moves sent by the code under test wait in a queue until
 * TryReceive takes them. Chat, turns, ticks, player states and connection changes are raised as
 * events, synchronously, by the test's calls or by the matching request. After GoAway the
 * session's handler properties throw, while the object itself still answers the test.
 */
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;

namespace Harbinet.Tests.Match;

/// <summary>
/// A live match whose server is a list: every move comes back in the order of sending. It refuses a move while another one
/// waits to be taken, as the real one does.
/// </summary>
sealed class FakeLiveMatch(params FakeSeat[] seats)
    : IGameSession, IGameActionHandler, IMoveHandler<ChatMove>, ITurnTimerHandler, IMatchStateHandler, IConnectedPlayersHandler,
    IMatchOverHandler, IMultiplayer, IConnectionStatusManager
{
    readonly Queue<GameActionMove> arrived = new();
    /// <summary>
    /// Moves are numbered from 1; a refused one uses up no number.
    /// </summary>
    int lastId;
    /// <summary>
    /// What is left of the turn set last; only the Tick without an argument counts it down.
    /// </summary>
    int secondsLeft;

    public Dictionary<string, bool> Connections { get; } = new() { ["connection"] = true };
    public bool Alive { get; set; } = true;
    public int? EndedWithRematchTimeout { get; private set; }
    public bool IsLeft { get; private set; }
    public List<(int Turn, int Timeout)> Turns { get; } = [];
    /// <summary>
    /// While this is set, each game action is rejected with it, even when nothing is waiting in the
    /// queue.
    /// </summary>
    public Exception? Refusal { get; set; }

    public event EventHandler? Disposed;
    public event EventHandler<SingleEventArgs<ChatMove>>? MoveReceived;
    public event EventHandler<SingleEventArgs<int>>? Countdown;
    public event EventHandler? TurnTimeout;
    public event EventHandler<TurnChangedEventArgs>? TurnChanged;
    public event EventHandler<PlayerStateChangedEventArgs>? PlayerStateChanged;
    public event EventHandler<ConnectionStatusChangedEventArgs>? ConnectionStatusChanged;

    IGameActionHandler IGameSession.GameActionHandler => WhileAlive;
    IMoveHandler<ChatMove> IGameSession.ChatMoveHandler => WhileAlive;
    ITurnTimerHandler IGameSession.TurnTimerHandler => WhileAlive;
    IMatchStateHandler IGameSession.MatchStateHandler => WhileAlive;
    IConnectedPlayersHandler IGameSession.ConnectedPlayersHandler => WhileAlive;
    /// <summary>
    /// The session's handlers are reached through here, so reading one after GoAway throws
    /// ObjectDisposedException. A handler that was fetched earlier keeps working.
    /// </summary>
    FakeLiveMatch WhileAlive => Alive ? this : throw new ObjectDisposedException(nameof(IGameSession));
    IConnectionStatusManager IMultiplayer.ConnectionStatus => this;
    public IReadOnlyDictionary<string, bool> CurrentStatus => Connections;
    public IReadOnlyList<Player> MatchOrder => seats;

    // What the room and the loop never ask for.
    string IGameSession.SessionId => "fake";
    IReadOnlyList<int> IGameSession.MatchSeed => [];
    Promise<string> IGameSession.RejoinData => throw Unused;
    MatchArgs IGameSession.MatchArgs => new(4);
    bool IGameActionHandler.Disposed => !Alive;
    Harbinet.Multiplayer.Handlers.MatchState IMatchStateHandler.CurrentState => throw Unused;
    Promise<bool> IMatchOverHandler.RematchReady => throw Unused;
    int IConnectedPlayersHandler.Humans => throw Unused;
    int IConnectedPlayersHandler.ConnectedHumans => throw Unused;
    int IConnectedPlayersHandler.MyPeerId => throw Unused;
    string? IMultiplayer.MyId => throw Unused;
    int? ITurnTimerHandler.LastValueReceived => null;
    TurnChangedEventArgs? ITurnTimerHandler.CurrentTurn => null;
    /// <summary>
    /// Empty accessors let a subscriber register without error, but these events are never raised.
    /// </summary>
    event EventHandler<SingleEventArgs<ChatMove>>? IMoveHandler<ChatMove>.MoveRejected { add { } remove { } }
    event EventHandler<SingleEventArgs<int>>? IMatchOverHandler.RematchCountdown { add { } remove { } }
    event EventHandler<SingleEventArgs<ChallengeData>>? IMultiplayer.ChallengeReceived { add { } remove { } }
    void IMoveHandler<ChatMove>.ConfirmAllMoveReceived(int upTo) => throw Unused;
    Promise<bool> IMatchOverHandler.AskRematch() => throw Unused;
    void IConnectionStatusManager.Register(IConnectionStatusReporter reporter) => throw Unused;
    void IConnectionStatusManager.Unregister(IConnectionStatusReporter reporter) => throw Unused;
    Promise<IGameSession> IMultiplayer.RandomMatch(MatchArgs args, PromiseCancellationToken cancel, Action<Participant[]>? progress) =>
        throw Unused;
    Promise<IGameSession> IMultiplayer.AcceptChallenge(string id, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        throw Unused;
    Promise<IGameSession> IMultiplayer.Rematch(IGameSession session, PromiseCancellationToken cancel, Action<Participant[]>? progress) =>
        throw Unused;
    Promise<IGameSession> IMultiplayer.Rejoin(string matchId) => throw Unused;
    Promise IMultiplayer.RefuseChallenge(string challengeId) => throw Unused;

    Promise<IGameSession> IMultiplayer.SendChallenge(
        MatchArgs args,
        IReadOnlyDictionary<int, string> players,
        IReadOnlyDictionary<string, object?>? customData,
        PromiseCancellationToken cancel,
        Action<ChallengeProgress>? progress) => throw Unused;

    /// <summary>
    /// Creates a new exception for each use, so a call nobody expected shows up at once instead of
    /// returning a made-up value.
    /// </summary>
    static NotSupportedException Unused => new();

    /// <summary>
    /// Gives the seat's index in the constructor's order, or -1 for a seat that isn't in this
    /// match.
    /// </summary>
    public int MatchOrderForPlayer(Player player) => Array.IndexOf(seats, (FakeSeat)player);

    /// <summary>
    /// The first move gets ID 1. A second one sent before TryReceive has taken the first is
    /// rejected; sent afterwards, it gets ID 2.
    /// </summary>
    public Promise Send(MoveData data)
    {
        if (Refusal is not null)
            return Promise.Rejected(Refusal);
        if (arrived.Count > 0)
            return Promise.Rejected(new InvalidOperationException("cannot send a game action before previous one is received"));
        arrived.Enqueue(new(++lastId, data.Text, data.Binary, null));
        return Promise.Fulfilled();
    }

    /// <summary>
    /// Taking the move also clears the way for the next Send.
    /// </summary>
    public bool TryReceive(out GameActionMove move) => arrived.TryDequeue(out move!);

    public Promise Send(ChatMove chat)
    {
        Say(chat);
        return Promise.Fulfilled();
    }

    /// <summary>
    /// Called directly it plays another person's message; Send passes through here too, so the
    /// sender hears its own chat.
    /// </summary>
    public void Say(ChatMove chat) => MoveReceived?.Invoke(this, chat);

    /// <summary>
    /// Records the request and restarts the countdown before raising TurnChanged, so handlers that
    /// run inside the event already meet the new turn.
    /// </summary>
    public Promise<bool> SetTurnTimeout(int turnId, int timeout)
    {
        Turns.Add((turnId, timeout));
        secondsLeft = timeout;
        TurnChanged?.Invoke(this, new(turnId, timeout));
        return Promise<bool>.Fulfilled(true);
    }

    /// <summary>
    /// Raises the event alone: neither Turns nor the running countdown changes, as it isn't a
    /// request from this side.
    /// </summary>
    public void AnnounceTurn(int turnId, int timeout) => TurnChanged?.Invoke(this, new(turnId, timeout));

    /// <summary>The server counts the running turn down by a second.</summary>
    public void Tick()
    {
        // After a timeout of 2, the first call reports 1, the second reports 0 and the timeout,
        // and a third does nothing.
        if (secondsLeft > 0)
            Tick(--secondsLeft);
    }

    /// <summary>
    /// The parameter hides the field, so a test can report any number without touching the
    /// countdown. Zero raises Countdown first and then TurnTimeout.
    /// </summary>
    public void Tick(int secondsLeft)
    {
        Countdown?.Invoke(this, secondsLeft);
        if (secondsLeft == 0)
            TurnTimeout?.Invoke(this, EventArgs.Empty);
    }

    public Promise<IMatchOverHandler> EndMatch(int rematchTimeout)
    {
        EndedWithRematchTimeout = rematchTimeout;
        return Promise<IMatchOverHandler>.Fulfilled(this);
    }

    public Promise<bool> Leave(IGameSession? gameSession)
    {
        IsLeft = true;
        return Promise<bool>.Fulfilled(true);
    }

    /// <summary>
    /// Alive is cleared first, so a handler of Disposed that reaches for the session's handlers
    /// already gets the exception.
    /// </summary>
    public void GoAway()
    {
        Alive = false;
        Disposed?.Invoke(this, EventArgs.Empty);
    }

    /// <summary>
    /// The seat changes in place, so the old status has to be read before Set to be reported beside
    /// the new one.
    /// </summary>
    public void ChangeState(FakeSeat seat, bool connected, bool paused)
    {
        var old = seat.Status;
        seat.Set(connected, paused);
        PlayerStateChanged?.Invoke(this, new(seat, old, seat.Status));
    }

    /// <summary>
    /// The dictionary is updated first, so that a listener reading CurrentStatus finds the same
    /// value as in the event.
    /// </summary>
    public void Connect(bool connected)
    {
        Connections["connection"] = connected;
        ConnectionStatusChanged?.Invoke(this, new("connection", connected));
    }
}

/// <summary>
/// Begins connected, unless told otherwise, and not paused. Set changes both silently; ChangeState
/// on the match is what tells the listeners.
/// </summary>
sealed class FakeSeat(string id, string name, bool isHere = true, Dictionary<string, object>? data = null) : Player(id, name, 0, data)
{
    bool connected = isHere;
    bool paused;

    public override bool Connected => connected;
    public override bool Paused => paused;

    public void Set(bool isConnected, bool isPaused) => (connected, paused) = (isConnected, isPaused);
}
