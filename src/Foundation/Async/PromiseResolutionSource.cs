namespace Harbinet.Foundation.Async;

/// <summary>A promise together with the means to settle it from outside.</summary>
public class PromiseResolutionSource
{
    public Promise Promise { get; } = new(PromiseCallbackRunner.DefaultRunner);

    public void Fulfill() => Promise.SetAccepted(Unit.Value);

    public void Reject(Exception reason) => Promise.SetRejected(reason);
}

/// <inheritdoc cref="PromiseResolutionSource"/>
public class PromiseResolutionSource<T>
{
    public Promise<T> Promise { get; } = new(PromiseCallbackRunner.DefaultRunner);

    public void Fulfill(T value) => Promise.SetAccepted(value);

    public void Reject(Exception reason) => Promise.SetRejected(reason);
}
