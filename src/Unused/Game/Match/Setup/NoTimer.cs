using Harbinet.Foundation;

namespace Zivazo;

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
