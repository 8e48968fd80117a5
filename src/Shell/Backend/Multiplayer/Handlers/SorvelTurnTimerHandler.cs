/*
 * Keeps the running turn and its remaining seconds in step with the match's messages.
 * SetTurnTimeout only sends an announcement; the turn changes when a Turn message is received.
 * TurnTimer messages then lower the time, raising Countdown and, at 0, TurnTimeout. Turn ids have
 * to rise and start above 0, because 0 stands for no turn yet. The promise version at the end
 * passes everything on to a task-based handler and keeps no state.
 */
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer.Handlers;

public interface ITurnTimerHandlerAsync : IDisposable
{
    event EventHandler<SingleEventArgs<int>>? Countdown;
    event EventHandler? TurnTimeout;
    event EventHandler<TurnChangedEventArgs>? TurnChanged;
    Task<bool> SetTurnTimeout(int turnId, int timeout);
    int? LastValueReceived { get; }
    TurnChangedEventArgs? CurrentTurn { get; }
}

/// <summary>Every client announces every turn. The first announcement to come back counts, and the server counts it down.</summary>
public sealed class SorvelTurnTimerHandlerAsync : ITurnTimerHandlerAsync
{
    const int TurnId = 1;
    const int TimerValue = 2;

    static readonly ILogger Log = LogManager.GetLogger<SorvelTurnTimerHandlerAsync>();

    readonly ISorvelMultiplayerService _multiplayer;
    readonly IMatchStateHandlerAsync matchStateHandlerAsync;
    /// <summary>
    /// The highest turn id this client has tried to announce, which is ahead of CurrentTurn until a
    /// Turn message catches up.
    /// </summary>
    int _currentTurnIdSent;
    int timer;

    public SorvelTurnTimerHandlerAsync(IMatchStateHandlerAsync matchStateHandler, ISorvelMultiplayerService multiplayer)
    {
        matchStateHandlerAsync = matchStateHandler;
        _multiplayer = multiplayer;
        _multiplayer.ReceivedMatchState += OnMessage;
    }

    public event EventHandler<SingleEventArgs<int>>? Countdown;
    public event EventHandler? TurnTimeout;
    public event EventHandler<TurnChangedEventArgs>? TurnChanged;

    /// <summary>
    /// Before the first turn the timer field is 0, which would read as time run out, so null is
    /// given instead.
    /// </summary>
    public int? LastValueReceived => currentTurnId == 0 ? null : timer;

    public TurnChangedEventArgs? CurrentTurn { get; private set; }

    int currentTurnId => CurrentTurn?.TurnId ?? 0;

    /// <summary>
    /// Covers turns announced here and turns already received. If 4 was sent and 5 has come in from
    /// another client, a call for 5 is refused and one for 6 goes out.
    /// </summary>
    int currentTurnIdSent => Math.Max(currentTurnId, _currentTurnIdSent);

    public void Dispose() => _multiplayer.ReceivedMatchState -= OnMessage;

    public async Task<bool> SetTurnTimeout(int turnId, int timeout)
    {
        Log.Debug("[TURN HANDLER] Set Turn Timeout {0} {1}", turnId, timeout);
        if (currentTurnIdSent >= turnId)
            return false;
        // Set before the await, so a second call for the same turn during the send returns false
        // and sends nothing.
        _currentTurnIdSent = turnId;
        try
        {
            await _multiplayer.SendMatchStateAsync(
                OpCodes.Turn, new SorvelData().SetInt(TurnId, turnId).SetInt(TimerValue, timeout), reliable: true);
            return true;
        }
        catch (Exception error)
        {
            // A failed send doesn't throw to the caller, so false means either that the turn was
            // already known or that the announcement failed.
            Log.Error("[TURN HANDLER] Error in turn timer handler message: {0}", error);
            return false;
        }
    }

    void OnMessage(ISorvelMatchState message)
    {
        if (message.OpCode == OpCodes.Turn)
            OnTurnPacketReceived(message.State.GetInt(TurnId), message.State.GetInt(TimerValue));
        else if (message.OpCode == OpCodes.TurnTimer)
            OnTimerPacketReceived(message.State.GetInt(TurnId), message.State.GetInt(TimerValue));
    }

    void OnTurnPacketReceived(int? turnId, int? seconds)
    {
        // This is what makes the first announcement win: at turn 4, the first message for 5 is
        // taken, and the next one for 5 is no longer above the current id. Messages without an id,
        // and turns that arrive once the match is ending, are dropped too.
        if (turnId is not { } turn || turn <= currentTurnId || matchStateHandlerAsync.CurrentState != MatchState.Running)
            return;
        timer = seconds ?? timer;
        // The timer and the turn are both set before the event, so listeners that read
        // LastValueReceived or CurrentTurn see the new turn.
        CurrentTurn = new(turn, timer);
        Log.Verbose("[TURN HANDLER] set timer = {0}", timer);
        TurnChanged.InvokeNotifyIfLost(this, CurrentTurn, "TurnTimerHandler.TurnChanged");
    }

    void OnTimerPacketReceived(int? turnId, int? secondsLeft)
    {
        // A missing id compares as false here and is dropped by the next check, as null differs
        // from the current id.
        if (turnId < currentTurnId)
        {
            Log.Warning(
                "[TURN HANDLER] The match has gone back from turn {0} to {1}: the server has been given a backup", currentTurnId, turnId);
            _multiplayer.AbandonMatch();
            return;
        }

        // Only a lower value for the running turn counts. After 10, a 9 is reported, but a second
        // 9 or a late 10 is not; for the same reason 0 gets through at most once a turn, and
        // TurnTimeout with it.
        if (turnId != currentTurnId || secondsLeft is not { } left || left >= timer)
            return;
        timer = left;
        Countdown.InvokeNotifyIfLost(this, new SingleEventArgs<int>(left), "TurnTimerHandler.Countdown");
        if (left == 0)
            TurnTimeout.InvokeNotifyIfLost(this, EventArgs.Empty, "TurnTimerHandler.TurnTimeout");
    }
}

/// <summary>The awaitable turn timer in promises.</summary>
public sealed class SorvelTurnTimerHandler(ITurnTimerHandlerAsync _turnTimerHandlerImplementation) : ITurnTimerHandler, IDisposable
{
    public event EventHandler<SingleEventArgs<int>>? Countdown
    {
        // The inner handler holds the subscribers, so they get its events directly, with the
        // sender it passes.
        add => _turnTimerHandlerImplementation.Countdown += value;
        remove => _turnTimerHandlerImplementation.Countdown -= value;
    }

    public event EventHandler? TurnTimeout
    {
        add => _turnTimerHandlerImplementation.TurnTimeout += value;
        remove => _turnTimerHandlerImplementation.TurnTimeout -= value;
    }

    public event EventHandler<TurnChangedEventArgs>? TurnChanged
    {
        add => _turnTimerHandlerImplementation.TurnChanged += value;
        remove => _turnTimerHandlerImplementation.TurnChanged -= value;
    }

    public int? LastValueReceived => _turnTimerHandlerImplementation.LastValueReceived;

    public TurnChangedEventArgs? CurrentTurn => _turnTimerHandlerImplementation.CurrentTurn;

    public Promise<bool> SetTurnTimeout(int turnId, int timeout) =>
        _turnTimerHandlerImplementation.SetTurnTimeout(turnId, timeout).AsPromise();

    /// <summary>
    /// Ends the wrapped handler as well. A SorvelTurnTimerHandlerAsync then hears no more messages,
    /// and its CurrentTurn keeps the last value.
    /// </summary>
    public void Dispose() => _turnTimerHandlerImplementation.Dispose();
}
