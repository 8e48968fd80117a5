namespace Harbinet.Engine;

/// <summary>An event that can be handed on, as to <see cref="Component.ListenWhileEnabled{TListener}"/>.</summary>
public interface IListenable<TListener> where TListener : Delegate
{
    void AddListener(TListener listener);

    void RemoveListener(TListener listener);
}

/// <summary>An event that belongs to a component.</summary>
public abstract class SceneEventBase<TListener> : IListenable<TListener> where TListener : Delegate
{
    // Replaced on every change, so that listeners may come and go while the event is raised.
    private protected TListener[] Listeners { get; private set; } = [];

    public void AddListener(TListener listener)
    {
        ArgumentNullException.ThrowIfNull(listener);
        Listeners = [.. Listeners, listener];
    }

    /// <summary>Takes out the equal listener that was added last; harmless when there is none.</summary>
    public void RemoveListener(TListener? listener)
    {
        var index = Array.LastIndexOf(Listeners, listener);
        if (index >= 0)
            Listeners = [.. Listeners[..index], .. Listeners[(index + 1)..]];
    }

    public void RemoveAllListeners() => Listeners = [];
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
