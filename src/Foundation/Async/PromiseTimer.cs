namespace Harbinet.Foundation.Async;

/// <summary>What the condition of a timer wait is given, in seconds.</summary>
public readonly record struct TimeData(float elapsedTime, float deltaTime);

/// <summary>Promises that are kept when enough time has passed, or when a condition over it holds.</summary>
public interface IPromiseTimer
{
    Promise WaitFor(float seconds);
    Promise WaitUntil(Func<TimeData, bool> predicate);
    Promise WaitWhile(Func<TimeData, bool> predicate);

    /// <summary>Moves the time on and decides the waits. The frame loop calls it before the promise callbacks run.</summary>
    void Update(float deltaTime);
}

/// <inheritdoc/>
public class PromiseTimer : IPromiseTimer
{
    readonly List<PredicateWait> waiting = [];

    // In double precision: a float stops advancing after some days of frames.
    double curTime;

    public Promise WaitFor(float seconds) => WaitUntil(time => time.elapsedTime >= seconds);

    public Promise WaitWhile(Func<TimeData, bool> predicate) => WaitUntil(time => !predicate(time));

    public Promise WaitUntil(Func<TimeData, bool> predicate)
    {
        var wait = new PredicateWait(predicate, curTime);
        waiting.Add(wait);
        return wait.PendingPromise.Promise;
    }

    public void Update(float deltaTime)
    {
        curTime += deltaTime;

        // A wait that a continuation adds meanwhile joins the end of the list and is first looked at next time.
        var count = waiting.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var wait = waiting[i];
            if (!wait.Decide(curTime))
                waiting[kept++] = wait;
        }
        waiting.RemoveRange(kept, count - kept);
    }

    sealed class PredicateWait(Func<TimeData, bool> predicate, double timeStarted)
    {
        TimeData timeData;

        public PromiseResolutionSource PendingPromise { get; } = new();

        public bool Decide(double curTime)
        {
            var elapsed = (float)(curTime - timeStarted);
            timeData = new TimeData(elapsed, elapsed - timeData.elapsedTime);
            try
            {
                if (!predicate(timeData))
                    return false;
            }
            catch (Exception error)
            {
                PendingPromise.Reject(error);
                return true;
            }
            PendingPromise.Fulfill();
            return true;
        }
    }
}

public static class PromiseTimerExtension
{
    /// <summary>Done when the source is; cancelled when the time is up first. The source is not stopped by it.</summary>
    public static Promise Timeout(this IPromiseTimer timer, Promise src, TimeSpan timeout)
    {
        var expiry = new PromiseCancellationToken.Source();
        timer.WaitFor((float)timeout.TotalSeconds).Then(expiry.Cancel);
        return Promise.Any(src, expiry.Token.Canceled).Then(_ => expiry.Token.ThrowIfCancellationRequested());
    }
}
