using R3;

namespace Harbinet.Economy;

public readonly record struct Timestamped<T>(T Value, DateTime Timestamp);

public interface ICachingObservable
{
    /// <summary>Discards the kept value; whoever is subscribed gets a new one.</summary>
    void Invalidate();
}

public static class CachingObservable
{
    /// <param name="isValid">Whether a kept value may still be given to a new subscriber.</param>
    /// <param name="getScheduledInvalidation">For a fetched value, the stream whose signal makes it stale.</param>
    public static CachingObservable<T> FromAsyncCached<T>(
        Func<Task<T>> fetch, Func<Timestamped<T>, bool> isValid, Func<T, Observable<Unit>> getScheduledInvalidation) =>
        new(fetch, isValid, getScheduledInvalidation);
}

/// <summary>
/// A fetched value that is kept for all subscribers and fetched anew when it goes stale. A failed fetch reaches them as an
/// error that doesn't end the stream.
/// </summary>
public sealed class CachingObservable<T> : Observable<T>, ICachingObservable, IDisposable
{
    /// <summary>Signals that follow closer than this act once. It also keeps a fetch's own news from making it stale.</summary>
    static readonly TimeSpan Calm = TimeSpan.FromMilliseconds(100);

    readonly Func<Task<T>> fetch;
    readonly Func<Timestamped<T>, bool> isValid;
    readonly Subject<T> fetched = new();
    readonly Subject<Unit> invalidated = new(), told = new();
    readonly IDisposable watch;
    readonly List<Observer<T>> subscribers = [];
    Timestamped<T>? kept;
    bool isFetching;

    internal CachingObservable(Func<Task<T>> fetch, Func<Timestamped<T>, bool> isValid, Func<T, Observable<Unit>> getScheduledInvalidation)
    {
        (this.fetch, this.isValid) = (fetch, isValid);
        watch = Disposable.Combine(
            fetched.Debounce(Calm).Select(getScheduledInvalidation).Switch().Merge(invalidated.Debounce(Calm)).Subscribe(_ => Refresh()),
            told.Debounce(Calm).Subscribe(_ => Deliver()));
    }

    public void Invalidate() => invalidated.OnNext(Unit.Default);

    /// <summary>
    /// Replaces the kept value by one that the server has told of without being asked for it. Whoever is subscribed gets it.
    /// </summary>
    public void Invalidate(T value)
    {
        kept = new(value, ServiceLocator.NowProvider.UtcNow);
        told.OnNext(Unit.Default);
    }

    public void Dispose()
    {
        watch.Dispose();
        subscribers.Clear();
    }

    protected override IDisposable SubscribeCore(Observer<T> observer)
    {
        subscribers.Add(observer);
        if (kept is { } value && isValid(value))
            observer.OnNext(value.Value);
        else
            Refresh();
        return Disposable.Create(() => subscribers.Remove(observer));
    }

    void Refresh()
    {
        kept = null;
        if (!isFetching && subscribers.Count > 0)
            Fetch().Forget();
    }

    /// <summary>Unless it has gone stale meanwhile, or is being fetched anew.</summary>
    void Deliver()
    {
        if (kept is { } value && isValid(value))
            Tell(value.Value);
        else
            Refresh();
    }

    void Tell(T value)
    {
        fetched.OnNext(value);
        Array.ForEach([.. subscribers], subscriber => subscriber.OnNext(value));
    }

    async Task Fetch()
    {
        T value;
        try
        {
            isFetching = true;
            value = await fetch();
        }
        catch (Exception error)
        {
            isFetching = false;
            Array.ForEach([.. subscribers], subscriber => subscriber.OnErrorResume(error));
            return;
        }

        (isFetching, kept) = (false, new Timestamped<T>(value, ServiceLocator.NowProvider.UtcNow));
        Tell(value);
    }
}
