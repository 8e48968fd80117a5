using Harbinet.Foundation.Async;

namespace Harbinet.Multiplayer;

static class Waiting
{
    /// <summary>Whether the task ends, in whatever way, within so much real time.</summary>
    public static async Task<bool> EndsWithin(this Task task, TimeSpan time)
    {
        var end = Time.RealtimeSinceStartup + time.TotalSeconds;
        await Task.WhenAny(task, Frames.Until(() => task.IsCompleted || Time.RealtimeSinceStartup >= end));
        return task.IsCompleted;
    }

    /// <summary>Runs the action when the token is cancelled, unless the result has been disposed by then.</summary>
    public static IDisposable Register(this PromiseCancellationToken token, Action action)
    {
        var registration = new Registration { Action = action };
        if (token != PromiseCancellationToken.None)
            token.Canceled.Done(() => registration.Action?.Invoke());
        return registration;
    }

    sealed class Registration : IDisposable
    {
        public Action? Action;

        public void Dispose() => Action = null;
    }
}
