namespace Harbinet.Foundation;

/// <summary>One event for each key; the subclass decides when to fire them.</summary>
public abstract class EventDispatcher<TKey, TEventArgs> where TKey : notnull
{
    readonly Dictionary<TKey, EventHandler<TEventArgs>?> handlers;
    readonly object? source;

    protected EventDispatcher(object? source) : this(source, null) { }

    protected EventDispatcher(object? source, IEqualityComparer<TKey>? comparer)
    {
        this.source = source;
        handlers = new Dictionary<TKey, EventHandler<TEventArgs>?>(comparer);
    }

    public void AddListener(TKey key, EventHandler<TEventArgs> handler) =>
        handlers[key] = handlers.GetValueOrDefault(key) + handler;

    public void RemoveListener(TKey key, EventHandler<TEventArgs> handler) =>
        handlers[key] = handlers.GetValueOrDefault(key) - handler;

    protected void Fire(TKey key, TEventArgs data) =>
        handlers.GetValueOrDefault(key)?.Invoke(source, data);
}
