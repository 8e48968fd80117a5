using Harbinet.Foundation;

namespace Zivazo;

/// <summary>The count-down of a turn, or of the time left to ask for a rematch. One runs at a time.</summary>
public interface ITimer
{
    /// <summary>The running count-down has ended.</summary>
    event EventHandler? TimeOut;

    /// <summary>A second of a turn has passed; the value is the seconds left.</summary>
    event EventHandler<SingleEventArgs<int>>? TimerChanged;

    /// <summary>A second before the rematch has passed; the value is the seconds left.</summary>
    event EventHandler<SingleEventArgs<int>>? RematchCountdown;

    void Restart(int seconds);
    void StartRematch(int seconds);
}
