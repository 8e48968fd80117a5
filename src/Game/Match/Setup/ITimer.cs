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

/// <summary>Never counts and never ends.</summary>
public sealed class NoTimer : ITimer
{
    public static NoTimer Value { get; } = new();

    public event EventHandler? TimeOut { add { } remove { } }
    public event EventHandler<SingleEventArgs<int>>? TimerChanged { add { } remove { } }
    public event EventHandler<SingleEventArgs<int>>? RematchCountdown { add { } remove { } }

    public void Restart(int seconds) { }

    public void StartRematch(int seconds) { }
}
