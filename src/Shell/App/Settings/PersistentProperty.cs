namespace Harbinet.FoundationEngine;

public sealed class PropertyChangedEventArgs<T>(T oldValue, T newValue) : EventArgs
{
    /// <summary>What was reported before the write: the stored value, or the default.</summary>
    public T OldValue { get; } = oldValue;

    public T NewValue { get; } = newValue;
}

/// <summary>
/// A setting under a key of the preferences. Reading always asks the preferences; the first write stores the value and
/// tells the subscribers even when it equals the default, later writes only do so when the value changes.
/// </summary>
public abstract class PersistentProperty<T>(string key, T defaultValue)
{
    public event EventHandler<PropertyChangedEventArgs<T>>? OnValueChanged;

    protected string Key { get; } = key;

    protected T DefaultValue { get; } = defaultValue;

    protected virtual IEqualityComparer<T> DefaultComparer => EqualityComparer<T>.Default;

    public virtual bool HasValue => Preferences.HasKey(Key);

    public T Value
    {
        get => HasValue ? Get() : DefaultValue;
        set
        {
            var old = Value;
            if (HasValue && DefaultComparer.Equals(old, value))
                return;
            Set(value);
            OnValueChanged?.Invoke(this, new PropertyChangedEventArgs<T>(old, value));
        }
    }

    /// <summary>Forgets the stored value without telling anyone.</summary>
    public virtual void Reset() => Preferences.Delete(Key);

    protected abstract T Get();

    protected abstract void Set(T value);

    /// <summary>A missing property reads as the type's own zero.</summary>
    public static implicit operator T?(PersistentProperty<T>? property) => property is null ? default : property.Value;
}
