namespace Harbinet.FoundationEngine;

/// <summary>Keeps objects that nobody uses, and hands the oldest out before it makes a new one. Release each object once.</summary>
public class ObjectPool<T> : IDisposable
{
    readonly Queue<T> pool = new();
    readonly Func<T> factory;
    readonly Action<T>? onActivate;
    readonly Action<T>? onDeactivate;

    public ObjectPool(Func<T> factory, Action<T>? onActivate = null, Action<T>? onDeactivate = null)
    {
        ArgumentNullException.ThrowIfNull(factory);
        (this.factory, this.onActivate, this.onDeactivate) = (factory, onActivate, onDeactivate);
    }

    public T Get()
    {
        var obj = pool.TryDequeue(out var idle) ? idle : factory();
        onActivate?.Invoke(obj);
        return obj;
    }

    public void Release(T obj)
    {
        pool.Enqueue(obj);
        onDeactivate?.Invoke(obj);
    }

    /// <summary>Forgets the idle objects and leaves them as they are.</summary>
    public void ClearPool() => pool.Clear();

    public void Dispose()
    {
        foreach (var idle in pool)
            (idle as IDisposable)?.Dispose();
        pool.Clear();
        GC.SuppressFinalize(this);
    }
}
