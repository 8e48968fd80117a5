using System.Collections;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Foundation;

namespace ZivazoV2;

/// <summary>
/// Missed turns. After a few of them the player counts as inactive and no longer holds up the others; after many the player
/// leaves the match. The count goes on from deal to deal and from match to match.
/// </summary>
public partial class GameLoop
{
    const int AutoPlayCount = 99;

    static int inactivityCounter;
    static double _lastChangeTime;

    AutoPlayDataModel _autoPlayDataModel = null!;
    Routine? _leaveForInactivity;

    // A new world has a new clock, beside which the old time of the last change would lie in the future.
    static GameLoop() => World.Emptied += static () => (inactivityCounter, _lastChangeTime) = (0, 0);

    public static int InactivityCounter => inactivityCounter;

    void CountMissedTurn()
    {
        // Right after auto-play the turn was not the player's to miss.
        var isMissed = MyHand.Count >= 2 && Time.RealtimeSinceStartup - _autoPlayDataModel.LastDeactivationTime > gameTimeouts.NormalTurn;
        if (!isMissed || !ChangeInactivityCounter(inactivityCounter + 1, "ExecBotMove"))
            return;
        DebugLog($"Inactivity Counter: {inactivityCounter}");
        if (inactivityCounter == gameTimeouts.MissedTurnsForInactivity)
            marshall?.PlayerIsInactive(BackToActivityCallback);
        if (inactivityCounter != gameTimeouts.MissedTurnsForKick)
            return;
        StopRoutine(_leaveForInactivity);
        _leaveForInactivity = StartRoutine(DoLeaveForInactivity());
    }

    IEnumerator DoLeaveForInactivity()
    {
        yield return new WaitForSeconds(gameTimeouts.GraceSecondsForKickLeave);
        Leave(true, "inactivity");
    }

    void BackToActivityCallback() => ResetInactivity("BackToActivityCallback");

    /// <summary>The player has done something.</summary>
    void ResetInactivity(string method)
    {
        DebugLog($"[IN] {method} Inactivity Counter reset to zero");
        ServiceLocator.DeviceGuard.NotePresence();
        ChangeInactivityCounter(0, method);
    }

    void UpdateInactivityCounterOnAutoPlayStateChange(object? sender, SingleEventArgs<bool> isActive)
    {
        ChangeInactivityCounter(isActive.Value ? AutoPlayCount : 0, "UpdateInactivityCounterOnAutoPlayStateChange");
        if (isActive.Value && _isUserTurn && !IsDone)
            StartRoutine(WaitAndGenerateMove(0.1f, room.MyIndex, MyHand.Count == 1));
    }

    bool ChangeInactivityCounter(int value, string method) => SetInactivityCounter(
        value,
        method,
        setup.autoPlayDataModel,
        Analytics,
        gameTimeouts?.SendInactivityAnalytic ?? false,
        this,
        _leaveForInactivity,
        gameTimeouts?.InactivityIncrementThrottleSeconds ?? 0);

    /// <summary>
    /// The one way in which the count changes. Rises that follow each other too fast are ignored; the answer is whether it was taken.
    /// </summary>
    static bool SetInactivityCounter(
        int value,
        string method,
        AutoPlayDataModel? autoPlay,
        IAnalytics analytics,
        bool sendAnalytics,
        GameLoop gameLoop,
        Routine? leaveRoutine,
        float throttleSeconds)
    {
        var now = Time.RealtimeSinceStartup;
        if (now - _lastChangeTime < throttleSeconds && value > inactivityCounter)
            return false;
        _lastChangeTime = now;
        DebugLog($"Inactivity counter set to {value}");
        if (sendAnalytics)
            analytics.SendEvent(
                LogIssue.GetWith($"counter {value}, inactive: {autoPlay?.IsAutoPlayActive ?? false}, method: {method}", "inactivity"));
        inactivityCounter = value;
        if (value == 0)
            gameLoop.StopRoutine(leaveRoutine);
        return true;
    }
}
