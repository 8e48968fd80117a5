namespace Harbinet.Foundation.Async;

/// <summary>
/// Several promises, or functions that start work, as one promise. A bad argument rejects the result; the work
/// starts in the next runner step, not within the call.
/// </summary>
public partial class Promise
{
    /// <summary>The values in the order of the promises, or the first rejection.</summary>
    public static Promise<T[]> All<T>(params Promise<T>[] promises) =>
        Validate(() => ArgumentNullException.ThrowIfNull(promises)).Then(() =>
        {
            var results = new T[promises.Length];
            var stores = promises.Select((promise, index) =>
                (Func<Promise>)(() => promise.Then(value => { results[index] = value; })));
            return Parallel(stores.ToArray()).Then(() => results);
        });

    /// <summary>The first promise that is fulfilled, unless one is rejected before.</summary>
    public static Promise<Promise<T>> Any<T>(params Promise<T>[] promises) =>
        new((resolve, reject) =>
        {
            ArgumentNullException.ThrowIfNull(promises);
            if (promises.Length == 0)
                throw new ArgumentException("needs at least one promise to wait for", nameof(promises));
            foreach (var promise in promises)
                promise.Then(_ => resolve(promise)).Catch(reject);
        });

    /// <summary>Starts each piece of work after the one before is done. A rejection skips the rest.</summary>
    public static Promise Sequence(IEnumerable<Func<Promise>> promises) =>
        Validate(() => ArgumentNullException.ThrowIfNull(promises)).Then(() => Sequence(promises.ToArray()));

    /// <inheritdoc cref="Sequence(IEnumerable{Func{Promise}})"/>
    public static Promise Sequence(params Func<Promise>[] promises) =>
        Validate(() => ArgumentNullException.ThrowIfNull(promises)).Then(() =>
            promises.Length == 0
                ? Fulfilled()
                : promises.Skip(1).Aggregate(promises[0](), (previous, next) => previous.Then(next)));

    /// <summary>Starts all the work at once; done when all of it is, or rejected with the first rejection.</summary>
    public static Promise Parallel(IEnumerable<Func<Promise>> promises) =>
        Validate(() => ArgumentNullException.ThrowIfNull(promises)).Then(() => Parallel(promises.ToArray()));

    /// <inheritdoc cref="Parallel(IEnumerable{Func{Promise}})"/>
    public static Promise Parallel(params Func<Promise>[] promises) =>
        Validate(() => ArgumentNullException.ThrowIfNull(promises)).Then(() =>
            promises.Length == 0
                ? Fulfilled()
                : new Promise((resolve, reject) =>
                {
                    var remaining = promises.Length;
                    foreach (var start in promises)
                    {
                        start().Then(() =>
                        {
                            if (--remaining == 0)
                                resolve();
                        }).Catch(reject);
                    }
                }));

    /// <summary>Calls the block now; what it throws becomes the rejection.</summary>
    public static Promise Do(Func<Promise> block)
    {
        try
        {
            return block();
        }
        catch (Exception error)
        {
            return Rejected(error);
        }
    }

    /// <inheritdoc cref="Do(Func{Promise})"/>
    public static Promise<T> Do<T>(Func<Promise<T>> block)
    {
        try
        {
            return block();
        }
        catch (Exception error)
        {
            return Promise<T>.Rejected(error);
        }
    }
}
