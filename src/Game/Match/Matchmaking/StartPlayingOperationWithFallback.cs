using Harbinet.Foundation.Async;

namespace Zivazo;

/// <summary>Starts another operation when the first one fails with <typeparamref name="T"/>.</summary>
public class StartPlayingOperationWithFallback<T>(IStartPlayingOperation inner, IStartPlayingOperation fallback) : IStartPlayingOperation
    where T : Exception
{
    readonly IStartPlayingOperation inner = inner ?? throw new ArgumentNullException(nameof(inner));
    readonly IStartPlayingOperation fallback = fallback ?? throw new ArgumentNullException(nameof(fallback));

    public Promise<JoinOperationResult> Start(PromiseCancellationToken cancel, Action<JoinOperationProgress>? progress) =>
        Promise.Do(() => inner.Start(cancel, progress).Catch<T>(_ => fallback.Start(cancel, progress)));

    public string GetOperationTableRange() => inner.GetOperationTableRange();
}
