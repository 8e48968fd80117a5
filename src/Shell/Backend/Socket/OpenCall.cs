using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>A call that has no answer yet: it is on its way, or waits for its next try.</summary>
sealed class OpenCall(Envelope envelope, RetryConfiguration retry, CancellationToken cancellation)
{
    /// <summary>A little longer than a server event waits, which has its own way of giving up.</summary>
    const double PatienceSeconds = 35;

    readonly TaskCompletionSource<RpcAnswer> end = new();
    int retries;
    bool wasSent;

    /// <summary>What the server has said of the latest tries. It tells more than the cut line that may follow.</summary>
    RpcException? reason;

    double dueAt = Time.RealtimeSinceStartup + retry.DelayAfter(0);

    public string Id => envelope.Id;

    public Task<RpcAnswer> Answer => end.Task;

    public bool IsOnItsWay { get; private set; }

    public bool IsDue => Time.RealtimeSinceStartup >= dueAt;

    public static Envelope Envelop(string name, string payload) => Envelope.Call(Guid.NewGuid().ToString("N"), name, payload);

    public void Send(ISocketLine line)
    {
        if (wasSent)
            CountRetry();
        (wasSent, IsOnItsWay, dueAt) = (true, true, Time.RealtimeSinceStartup + PatienceSeconds);
        line.Send(envelope);
    }

    /// <summary>Its time has come, and the socket is still down.</summary>
    public void MissTry()
    {
        CountRetry();
        WaitOrFail(Unreachable("could not be sent"));
    }

    /// <summary>The server may have carried it out. So it waits for the next line as long as it would for its answer.</summary>
    public void Lose()
    {
        dueAt = Time.RealtimeSinceStartup + PatienceSeconds;
        if (retries >= retry.MaxAttempts)
            GiveUp();
    }

    public void PutOff(CallFailure failure) => WaitOrFail(reason = new RpcException(failure));

    public void GiveUp() => Fail((Exception?)reason ?? Unreachable("was not answered"));

    public void Complete(string payload) => end.TrySetResult(new(payload));

    public void Fail(Exception error) => end.TrySetException(error);

    /// <summary>Only stops the waiting: what the server has got, it carries out.</summary>
    public void EndIfCancelled()
    {
        if (cancellation.IsCancellationRequested)
            end.TrySetCanceled(cancellation);
    }

    void WaitOrFail(Exception error)
    {
        (IsOnItsWay, dueAt) = (false, Time.RealtimeSinceStartup + retry.DelayAfter(retries));
        if (retries >= retry.MaxAttempts)
            Fail(reason ?? error);
    }

    void CountRetry()
    {
        if (retries++ < retry.MaxAttempts && retry.Listener is { } listener)
            ExceptionHandler.Guard(() => listener(retries));
    }

    ServerUnreachableException Unreachable(string what) => new($"The server can't be reached: {envelope.Name} {what}.");
}
