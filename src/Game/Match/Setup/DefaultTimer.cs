/*
 * Runs one countdown at a time, the ordinary one or that of a rematch, which differ in the event
 * raised each second and both end in TimeOut.
 */
using System.Collections;
using Harbinet.Foundation;

namespace Zivazo;

/// <summary>Counts seconds of game time.</summary>
public class DefaultTimer : Component, ITimer
{
    public event EventHandler? TimeOut;
    public event EventHandler<SingleEventArgs<int>>? TimerChanged;
    public event EventHandler<SingleEventArgs<int>>? RematchCountdown;

    /// <summary>While this is so, the count-down stands still.</summary>
    public Func<bool> IsHeld { get; set; } = static () => false;

    public void Restart(int seconds) => Start(seconds, OnTimerChanged);

    public void StartRematch(int seconds) => Start(seconds, OnRematchCountdown);

    void Start(int seconds, Action<SingleEventArgs<int>> eachSecond)
    {
        // On an inactive object the call has no effect, so no TimeOut will follow from it.
        if (!this.IsPresent() || !SceneObject.ActiveInHierarchy)
            return;
        StopAllRoutines();
        StartRoutine(CountDown(seconds, eachSecond));
    }

    IEnumerator CountDown(int seconds, Action<SingleEventArgs<int>> eachSecond)
    {
        // From 3 the ticks report 2, 1 and 0, and TimeOut follows the last; from 0 there is
        // TimeOut alone.
        while (seconds >= 1)
        {
            yield return new WaitForSeconds(1);
            // The hold is checked after the second has passed, so a delayed tick comes as soon as
            // the hold ends.
            while (IsHeld())
                yield return null;
            eachSecond(--seconds);
        }

        OnTimeOut();
    }

    protected virtual void OnTimeOut() => TimeOut.SafeInvoke(this);

    protected virtual void OnTimerChanged(SingleEventArgs<int> secondsLeft) => TimerChanged?.Invoke(this, secondsLeft);

    protected virtual void OnRematchCountdown(SingleEventArgs<int> secondsLeft) => RematchCountdown?.Invoke(this, secondsLeft);
}
