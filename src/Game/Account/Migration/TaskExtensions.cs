namespace Harbinet.Account;

public static class TaskExtensions
{
    /// <summary>Ends as the task does, or as a cancellation called "timeout". The task goes on, and nobody hears how it ends.</summary>
    public static async Task Timeout(this Task task, TimeSpan timeout, CancellationToken cancellation = default)
    {
        using var wait = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        var first = await Task.WhenAny(task, Frames.RealDelay(timeout.TotalSeconds, wait.Token));
        if (first != task)
        {
            cancellation.ThrowIfCancellationRequested();
            throw new OperationCanceledException("timeout");
        }

        wait.Cancel();
        await task;
    }

    /// <inheritdoc cref="Timeout(Task, TimeSpan, CancellationToken)"/>
    public static async Task<T> Timeout<T>(this Task<T> task, TimeSpan timeout, CancellationToken cancellation = default)
    {
        await ((Task)task).Timeout(timeout, cancellation);
        return await task;
    }
}
