namespace Harbinet.Foundation;

/// <summary>
/// Collects values and hands them over together, when <see cref="MaxCount"/> are waiting or when the
/// first of them has waited for <see cref="MaxDelay"/>.
/// </summary>
public class Batcher<T>(int maxCount, TimeSpan maxDelay, Action<List<T>>? processBatch, IScheduler scheduler) : IBatcher<T>
{
    readonly Queue<T> queue = new();
    IDisposable? scheduledAction;

    public Action<List<T>>? ProcessBatch { get; } = processBatch;
    public int MaxCount { get; } = maxCount;
    public TimeSpan MaxDelay { get; } = maxDelay;
    public IScheduler Scheduler { get; } = scheduler;

    public void Push(T value)
    {
        queue.Enqueue(value);
        if (queue.Count >= MaxCount)
            Process();
        else
            scheduledAction ??= Scheduler.Schedule(MaxDelay, Process);
    }

    void Process()
    {
        var batch = new List<T>(queue);
        queue.Clear();

        // The timer is let go before the batch is handled: a handler that throws, or that pushes again,
        // must not leave a spent timer behind, or the next values would never be flushed.
        var timer = scheduledAction;
        scheduledAction = null;
        timer?.Dispose();

        ProcessBatch?.Invoke(batch);
    }
}

public class BatcherManager : IBatcherManager
{
    public BatcherManager(IScheduler scheduler)
    {
        ArgumentNullException.ThrowIfNull(scheduler);
        Scheduler = scheduler;
    }

    public IScheduler Scheduler { get; }

    public IBatcher<T> GetBatcher<T>(int maxCount, TimeSpan maxDelay, Action<List<T>>? processBatch) =>
        new Batcher<T>(maxCount, maxDelay, processBatch, Scheduler);
}
