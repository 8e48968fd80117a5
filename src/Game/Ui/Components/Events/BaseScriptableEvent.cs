namespace Zivazo;

/// <summary>
/// An event on its own. Whoever holds it can raise it or listen, so screens talk without knowing each other; those who
/// listen also leave.
/// </summary>
public class BaseScriptableEvent
{
    public SceneEvent baseEvent = new();

    public void Subscribe(Action callback) => baseEvent.AddListener(callback);

    public void UnSubscribe(Action callback) => baseEvent.RemoveListener(callback);

    public virtual void RaiseEvent() => baseEvent.Invoke();
}

/// <inheritdoc cref="BaseScriptableEvent"/>
public class BaseScriptableEvent<T>
{
    public SceneEvent<T> baseEvent = new();

    public void Subscribe(Action<T> callback) => baseEvent.AddListener(callback);

    public void UnSubscribe(Action<T> callback) => baseEvent.RemoveListener(callback);

    public virtual void RaiseEvent(T value) => baseEvent.Invoke(value);
}
