/*
 * Carries outcomes both ways: AsPromise awaits the task and settles a promise, while AsTask
 * completes a task from the promise's Done.
 */
namespace Harbinet.Foundation.Async;

/// <summary>A task's outcome as a promise's. A cancelled task rejects it with the cancellation.</summary>
public static class TaskToPromise
{
    public static Promise AsPromise(this Task task) => new(async (resolve, reject) =>
    {
        try
        {
            await task;
        }
        catch (Exception error)
        {
            reject(error);
            return;
        }

        resolve();
    });

    /// <summary>
    /// Result doesn't block here, because the block runs only once the task has succeeded.
    /// </summary>
    public static Promise<T> AsPromise<T>(this Task<T> task) => ((Task)task).AsPromise().Then(() => task.Result);
}

public static class PromiseToTask
{
    /// <summary>
    /// The cast selects the generic overload; without it the method would call itself.
    /// </summary>
    public static Task AsTask(this Promise promise) => ((Promise<Unit>)promise).AsTask();

    public static Task<T> AsTask<T>(this Promise<T> promise)
    {
        var outcome = new TaskCompletionSource<T>();
        promise.Done(outcome.SetResult, outcome.SetException);
        return outcome.Task;
    }
}
