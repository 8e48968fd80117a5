namespace Harbinet.AsyncUtils;

public static class PlayModeCancellation
{
    /// <summary>Never fires: waits simply end with the game.</summary>
    public static CancellationToken ExitPlayMode => default;
}

/// <summary>Waits that the table's speed doesn't change.</summary>
public static class PlayModeTask
{
    public static Task Delay(int milliseconds, CancellationToken cancel) => Delay(TimeSpan.FromMilliseconds(milliseconds), cancel);

    public static Task Delay(TimeSpan time, CancellationToken cancel) =>
        time == TimeSpan.Zero ? Task.CompletedTask : Frames.RealDelay(time.TotalSeconds, cancellation: cancel);

    public static Task Yield() => Frames.Next();

    public static Task Forever(CancellationToken cancel) => new TaskCompletionSource().Task.WaitAsync(cancel);
}

public static class TaskExtension
{
    /// <summary>For a task that nobody awaits. A cancellation that names no token of its own is no error.</summary>
    public static async void LogErrors(this Task task, Action<Exception>? logger = null)
    {
        try
        {
            await task;
        }
        catch (Exception error)
        {
            if (error is not OperationCanceledException cancelled || cancelled.CancellationToken != PlayModeCancellation.ExitPlayMode)
                (logger ?? (static error => Log.Exception(error)))(error);
        }
    }
}
