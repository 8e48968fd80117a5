namespace Harbinet.Foundation;

public interface IScheduler
{
    /// <summary>Runs the action once after the delay, unless the returned handle is disposed before.</summary>
    IDisposable Schedule(TimeSpan delay, Action action);
}
