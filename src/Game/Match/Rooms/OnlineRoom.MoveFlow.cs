using Harbinet.Analytics;
using Harbinet.Multiplayer;
using EngineLog = Harbinet.Engine.Log;

/// <summary>How the moves of a live match flow: how many come, how many are refused, and whether they have stopped.</summary>
public partial class OnlineRoom
{
    readonly CancellationTokenSource _cancellationTokenSource = new();
    int _moveCounter;
    int _moveRejectedCounter;

    /// <summary>In game time; -1 before the first move.</summary>
    double _lastMoveTime = -1;

    static AnalyticsLoggerConfig Diagnostics => ServiceLocator.MainConfig.analyticsLoggerConfig;

    /// <summary>The local player's moves count twice: when they are accepted and when they come back.</summary>
    void CountMove()
    {
        if (!Diagnostics.GamePlayAnalyticsActive)
            return;
        _lastMoveTime = Time.Now;
        _moveCounter++;
        if (!IsMultiple(_moveCounter, Diagnostics.AnalyticsAfterMoveAmount))
            return;
        EngineLog.Info($"[OnlineRoom] move count {_moveCounter}");
        ServiceLocator.GameplayAnalyticsSender.SendMovesProgress(_moveCounter);
    }

    void CountRejectedMove(Exception reason)
    {
        // All clients play the computers' seats, so being too late is nothing unusual.
        if (reason is MoveOutOfStepException)
            EngineLog.Info($"[OnlineRoom] {reason.Message}");
        else
            ExceptionHandler.HandleException(new MoveRejectedException(reason.Message, reason));
        _moveRejectedCounter++;
        if (!IsMultiple(_moveRejectedCounter, Diagnostics.AnalyticsAfterMoveRejectedAmount))
            return;
        EngineLog.Info($"[OnlineRoom] move reject count {_moveRejectedCounter}");
        ServiceLocator.GameplayAnalyticsSender.SendRejectedMoves(_moveRejectedCounter);
    }

    static bool IsMultiple(int count, int interval) => interval >= 1 && count % interval == 0;

    /// <summary>Until the match is over for this client.</summary>
    async Task CheckForStuckMoves(CancellationToken cancellation)
    {
        var lastReport = 0.0;
        while (true)
        {
            await Frames.RealDelay(1, cancellation);
            var now = Time.Now;
            if (_lastMoveTime <= 0
                || now - _lastMoveTime <= Diagnostics.AnalyticsAfterStuckForSeconds
                || now <= lastReport + Diagnostics.TimedAnalyticsDelay)
                continue;
            lastReport = now;
            var waitingTime = (long)(now - _lastMoveTime);
            EngineLog.Info($"[OnlineRoom] Passed with no move {waitingTime}");
            ServiceLocator.GameplayAnalyticsSender.SendMovesNotReceivedForSecond(waitingTime);
        }
    }

    /// <summary>The live match refused a move of this client.</summary>
    public sealed class MoveRejectedException : Exception
    {
        public MoveRejectedException() { }

        public MoveRejectedException(string message) : base(message) { }

        public MoveRejectedException(string message, Exception inner) : base(message, inner) { }
    }
}
