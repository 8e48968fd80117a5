namespace Harbinet.MVVM;

/// <summary>
/// A data member of a view model, which its subscribers follow. The first write always tells them, later ones only
/// when the value changes.
/// </summary>
public abstract class BaseData<T>
{
    T? value;
    bool inited;

    public delegate void BaseEvent(T? value);

    public event BaseEvent? baseEvent;

    public T? Value
    {
        get => value;
        set
        {
            if (inited && EqualityComparer<T?>.Default.Equals(value, this.value))
                return;
            inited = true;
            this.value = value;
            Invoke();
        }
    }

    public override string ToString() =>
        $"Base data type {typeof(T).FullName} value {value} subscribers {baseEvent?.GetInvocationList().Length ?? 0}";

    protected void Invoke() => baseEvent?.Invoke(value);
}
