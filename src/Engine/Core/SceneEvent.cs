namespace Harbinet.Engine;

/// <summary>
/// An event that belongs to a component. Unlike a C# event it is copied with its owner: a listener on a copied object
/// then calls the copy. What a copied component subscribes again on its own is not called twice.
/// </summary>
public abstract class SceneEventBase<TListener> : ICopiedWithOwner where TListener : Delegate
{
    // Replaced on every change, so that listeners may come and go while the event is raised.
    private protected TListener[] Listeners { get; private set; } = [];

    // Those that came with a copy and that the copied components have not subscribed again yet.
    TListener[] inherited = [];

    public void AddListener(TListener listener)
    {
        ArgumentNullException.ThrowIfNull(listener);
        var known = Array.Find(inherited, other => ListenerCopier.AreSame(other, listener));
        if (known is null)
        {
            Listeners = [.. Listeners, listener];
            return;
        }

        inherited = Without(inherited, known);
        var changed = (TListener[])Listeners.Clone();
        changed[Array.LastIndexOf(changed, known)] = listener;
        Listeners = changed;
    }

    /// <summary>Takes out the equal listener that was added last; harmless when there is none.</summary>
    public void RemoveListener(TListener? listener)
    {
        Listeners = Without(Listeners, listener);
        inherited = Without(inherited, listener);
    }

    public void RemoveAllListeners() => Listeners = inherited = [];

    static TListener[] Without(TListener[] all, TListener? listener)
    {
        var index = Array.LastIndexOf(all, listener);
        return index < 0 ? all : [.. all[..index], .. all[(index + 1)..]];
    }

    object ICopiedWithOwner.CopyWithOwner(Func<object?, object?> remap)
    {
        var copy = (SceneEventBase<TListener>)MemberwiseClone();
        copy.Listeners = copy.inherited = Array.ConvertAll(Listeners, listener => (TListener)ListenerCopier.Copy(listener, remap));
        return copy;
    }
}

public class SceneEvent : SceneEventBase<Action>
{
    public void Invoke()
    {
        var listeners = Listeners;
        for (var i = 0; i < listeners.Length; i++)
            listeners[i]();
    }
}

public class SceneEvent<T> : SceneEventBase<Action<T>>
{
    public void Invoke(T value)
    {
        var listeners = Listeners;
        for (var i = 0; i < listeners.Length; i++)
            listeners[i](value);
    }
}

public class SceneEvent<T1, T2> : SceneEventBase<Action<T1, T2>>
{
    public void Invoke(T1 first, T2 second)
    {
        var listeners = Listeners;
        for (var i = 0; i < listeners.Length; i++)
            listeners[i](first, second);
    }
}

public class SceneEvent<T1, T2, T3> : SceneEventBase<Action<T1, T2, T3>>
{
    public void Invoke(T1 first, T2 second, T3 third)
    {
        var listeners = Listeners;
        for (var i = 0; i < listeners.Length; i++)
            listeners[i](first, second, third);
    }
}
