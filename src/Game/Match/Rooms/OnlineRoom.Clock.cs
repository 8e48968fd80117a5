using Harbinet.Foundation;
using Harbinet.Multiplayer;
using EngineLog = Harbinet.Engine.Log;

/// <summary>
/// The server's clock runs for the turn that the quickest client has come to. The loop hears of it only while that is its
/// own turn too: neither while it still shows the last deal's points, nor once it has gone ahead.
/// </summary>
public partial class OnlineRoom
{
    int loopTurn;
    TurnChangedEventArgs? clock;
    int secondsLeft;

    bool IsInStep => clock?.TurnId == loopTurn;

    public void SetTurn(int turn, int timeout)
    {
        loopTurn = turn;
        if (IsInStep)
            CatchUp(clock!.Timeout);
        else if (gameSession.Alive)
            gameSession.TurnTimerHandler.SetTurnTimeout(turn, timeout);
    }

    void CatchUp(int timeout)
    {
        TurnChanged?.Invoke(this, timeout);
        if (secondsLeft < timeout)
            TimerChanged?.Invoke(this, secondsLeft);
        if (secondsLeft == 0)
            OnTimeOut(EventArgs.Empty);
    }

    void OnTurnTimerChanged(object? sender, TurnChangedEventArgs turn)
    {
        if (turn.TurnId < 0)
        {
            EngineLog.Error("Wrong turnId value in OnTurnTimerChanged");
            return;
        }

        (clock, secondsLeft) = (turn, turn.Timeout);
        if (IsInStep)
            TurnChanged?.Invoke(this, turn.Timeout);
    }

    void OnCountdown(object? sender, SingleEventArgs<int> seconds)
    {
        secondsLeft = seconds;
        if (IsInStep)
            TimerChanged?.Invoke(this, seconds);
    }

    void OnTurnTimeout(object? sender, EventArgs args)
    {
        if (IsInStep)
            OnTimeOut(EventArgs.Empty);
    }
}
