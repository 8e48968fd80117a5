using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

/// <summary>
/// The room of a match on this device: the game loop plays every seat but the player's, and every move comes straight back.
/// </summary>
public class OfflineRoom : ICurrentRoom
{
    readonly IOfflineMatchOrderProvider matchOrderProvider;
    readonly ITimer timer;
    readonly MatchConfig matchConfig;
    readonly IMultiplayer multiplayer;

    /// <summary>Moves that were sent and not received yet; a match that is entered again begins with the former moves.</summary>
    protected Queue<GameAction> movesQueue = new();

    public OfflineRoom(IOfflineMatchOrderProvider matchOrderProvider, ITimer timer, MatchConfig matchConfig, IMultiplayer multiplayer)
    {
        this.matchOrderProvider = matchOrderProvider;
        this.timer = timer;
        this.matchConfig = matchConfig;
        this.multiplayer = multiplayer;
        timer.TimerChanged += (_, secondsLeft) => OnTimerChanged(secondsLeft);
        timer.TimeOut += (_, args) => OnTimeOut(args);
    }

    public event EventHandler<SingleEventArgs<ZivazoChatMove>>? ChatReceived;
    public event EventHandler? TimeOut;
    public event EventHandler<SingleEventArgs<int>>? TurnChanged;
    public event EventHandler<SingleEventArgs<int>>? TimerChanged;

    // A match on the device neither goes away nor sees anybody come or go.
    public event EventHandler? RoomDisposed { add { } remove { } }
    public event EventHandler<SingleEventArgs<int>>? RematchCountdown { add { } remove { } }
    public event EventHandler? PlayerStateChanged { add { } remove { } }

    public virtual int MyIndex => 0;
    public int Humans => 1;
    public int CurrentTurn => matchConfig.movesCounter;
    public int? ServerTimer => null;
    public PlayerInfo[] FakeMatchOrder => matchOrderProvider.MatchOrder;

    /// <summary>The first move of a turn counts. While it waits for the connection, the time may run out and bring a second.</summary>
    public void Send(GameAction action)
    {
        if (movesQueue.Count == 0)
            movesQueue.Enqueue(action);
    }

    public GameAction? Receive() => multiplayer.IsConnected() && movesQueue.TryDequeue(out var action) ? action : null;

    public Promise SendChat(string? text, byte[]? binary)
    {
        ChatReceived?.Invoke(this, new ZivazoChatMove(text, binary, MyIndex));
        return Promise.Fulfilled();
    }

    public bool IsBot(int index) => !LogicIndexIsMe(index);

    public bool LogicIndexIsMe(int index) => index == MyIndex;

    public void OnGameStateChange(object? sender, GameStateChangedEventArgs args) { }

    public Promise LeaveRoom() => Promise.Fulfilled();

    public void OnMatchEnded() { }

    public void LeaveGame() => throw new InvalidOperationException("use gameController.Leave");

    public void SetTurn(int turn, int timeout)
    {
        OnTurnChanged(timeout);
        timer.Restart(timeout);
    }

    public PlayerInfo? GetUserByIndex(int index) => FakeMatchOrder.ElementAtOrDefault(index);

    public PlayerInfo? GetUserById(string userId) => Array.Find(FakeMatchOrder, player => player.id == userId);

    protected virtual void OnTimeOut(EventArgs args) => TimeOut?.Invoke(this, args);

    protected virtual void OnTimerChanged(SingleEventArgs<int> secondsLeft) => TimerChanged?.Invoke(this, secondsLeft);

    protected virtual void OnTurnChanged(SingleEventArgs<int> seconds) => TurnChanged?.Invoke(this, seconds);
}
