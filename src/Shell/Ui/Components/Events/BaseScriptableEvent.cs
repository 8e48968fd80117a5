namespace Zivazo;

/// <summary>
/// An event on its own. Whoever holds it can raise it or listen, so screens talk without knowing each other; those who
/// listen also leave.
/// </summary>
public class BaseScriptableEvent : IListenable<Action>
{
    public SceneEvent baseEvent = new();

    public void Subscribe(Action callback) => baseEvent.AddListener(callback);

    public void UnSubscribe(Action callback) => baseEvent.RemoveListener(callback);

    void IListenable<Action>.AddListener(Action listener) => Subscribe(listener);

    void IListenable<Action>.RemoveListener(Action listener) => UnSubscribe(listener);

    public virtual void RaiseEvent() => baseEvent.Invoke();
}

/// <inheritdoc cref="BaseScriptableEvent"/>
public class BaseScriptableEvent<T> : IListenable<Action<T>>
{
    public SceneEvent<T> baseEvent = new();

    public void Subscribe(Action<T> callback) => baseEvent.AddListener(callback);

    public void UnSubscribe(Action<T> callback) => baseEvent.RemoveListener(callback);

    void IListenable<Action<T>>.AddListener(Action<T> listener) => Subscribe(listener);

    void IListenable<Action<T>>.RemoveListener(Action<T> listener) => UnSubscribe(listener);

    public virtual void RaiseEvent(T value) => baseEvent.Invoke(value);
}
