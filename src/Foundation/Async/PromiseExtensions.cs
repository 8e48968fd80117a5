namespace Harbinet.Foundation.Async;

public static class PromiseExtensions
{
    /// <summary>Handles the items strictly one at a time. A rejection stops the loop.</summary>
    public static Promise ForEachAsync<T>(this IEnumerable<T> source, Func<T, Promise> asyncAction) =>
        Promise.Sequence(source.Select(item => (Func<Promise>)(() => asyncAction(item))));

    /// <summary>
    /// The outcome of the source, or a rejection with "timeout" when the other promise is done first. The source
    /// is not stopped by it.
    /// </summary>
    public static Promise<T> Timeout<T>(this Promise<T> source, Promise timeout) =>
        new((resolve, reject) =>
        {
            source.Then(resolve).Catch(reject);
            timeout.Then(() => reject(new OperationCanceledException("timeout"))).Catch(reject);
        });

    /// <inheritdoc cref="Timeout{T}"/>
    public static Promise Timeout(this Promise source, Promise timeout) => Timeout<Unit>(source, timeout).Forwarded();

    /// <summary>
    /// An untyped promise with the same outcome at the same moment, where <see cref="Promise{T}.ToUntyped"/> takes a
    /// runner step more.
    /// </summary>
    internal static Promise Forwarded(this Promise<Unit> source)
    {
        var promise = new Promise(source.Runner);
        source.AddSuccessor(new ForwardSuccessor<Unit>(promise));
        return promise;
    }
}
