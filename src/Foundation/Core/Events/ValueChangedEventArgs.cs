namespace Harbinet.Foundation;

public class ValueChangedEventArgs<T>(T oldValue, T newValue) : EventArgs
{
    public T OldValue { get; private set; } = oldValue;

    public T NewValue { get; private set; } = newValue;

    public override string ToString() => $"[ValueChangedEventArgs: {OldValue} => {NewValue}]";
}
