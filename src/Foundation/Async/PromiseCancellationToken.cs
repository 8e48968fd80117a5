namespace Harbinet.Foundation.Async;

/// <summary>
/// Tells work that nobody wants its result any more. Nothing is aborted: the work asks the token, or waits for
/// <see cref="Canceled"/>, and stops itself.
/// </summary>
public class PromiseCancellationToken
{
    readonly PromiseResolutionSource canceled = new();

    PromiseCancellationToken() { }

    /// <summary>A token that is never cancelled.</summary>
    public static PromiseCancellationToken None { get; } = new();

    public bool IsCancellationRequested { get; private set; }

    public Promise Canceled => canceled.Promise;

    public void ThrowIfCancellationRequested()
    {
        if (IsCancellationRequested)
            throw new OperationCanceledException();
    }

    /// <summary>Kept by whoever may cancel; the work gets only the token.</summary>
    public class Source
    {
        public PromiseCancellationToken Token { get; } = new();

        public void Cancel()
        {
            Token.IsCancellationRequested = true;
            Token.canceled.Fulfill();
        }
    }
}
