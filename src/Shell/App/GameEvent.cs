using Harbinet.Zivazo.Core.DataModel;
using R3;

namespace Harbinet.App;

/// <summary>
/// A channel through which components of different scenes talk without knowing each other. Keep one in the service
/// locator, so that it ends with a restart. The callback that subscribed last runs first, and streams after all of them.
/// </summary>
public abstract class GameEventBase<TCallback> : IListenable<TCallback> where TCallback : Delegate
{
    /// <summary>Each subscription is an object of its own, since one callback may have several.</summary>
    readonly List<Subscription> subscribedActions = [];

    public void Subscribe(TCallback callback) => subscribedActions.Add(new(callback));

    public void Unsubscribe(TCallback callback)
    {
        if (subscribedActions.Find(entry => Equals(entry.Callback, callback)) is { } first)
            subscribedActions.Remove(first);
    }

    void IListenable<TCallback>.AddListener(TCallback listener) => Subscribe(listener);

    void IListenable<TCallback>.RemoveListener(TCallback listener) => Unsubscribe(listener);

    /// <summary>Leaves out those that an earlier one removes meanwhile.</summary>
    private protected IEnumerable<TCallback> Callbacks() =>
        Enumerable.Reverse(subscribedActions.ToArray()).Where(subscribedActions.Contains)
            .Select(static entry => entry.Callback).OfType<TCallback>();

    sealed class Subscription(TCallback? callback)
    {
        public TCallback? Callback => callback;
    }
}

/// <inheritdoc/>
public class GameEvent : GameEventBase<Action>
{
    event Action? Event;

    public Observable<Unit> ToObservable() => Observable.FromEvent(handler => Event += handler, handler => Event -= handler);

    public void RaiseEvent()
    {
        foreach (var callback in Callbacks())
            callback();
        Event?.Invoke();
    }
}

/// <inheritdoc/>
public class GameEvent<T> : GameEventBase<Action<T>>
{
    event Action<T>? Event;

    public Observable<T> ToObservable() => Observable.FromEvent<T>(handler => Event += handler, handler => Event -= handler);

    public void RaiseEvent(T data)
    {
        foreach (var callback in Callbacks())
            callback(data);
        Event?.Invoke(data);
    }
}

/// <inheritdoc/>
public class GameEvent<T1, T2> : GameEventBase<Action<T1, T2>>
{
    public void RaiseEvent(T1 first, T2 second)
    {
        foreach (var callback in Callbacks())
            callback(first, second);
    }
}

/// <inheritdoc/>
public class GameEvent<T1, T2, T3> : GameEventBase<Action<T1, T2, T3>>
{
    public virtual void RaiseEvent(T1 first, T2 second, T3 third)
    {
        foreach (var callback in Callbacks())
            callback(first, second, third);
    }
}

/// <summary>The player has chosen the other game on the home screen.</summary>
public sealed class GameModeChangedEvent : GameEvent<GameMode>;
