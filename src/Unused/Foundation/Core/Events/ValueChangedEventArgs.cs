namespace Harbinet.Foundation;

public static class ValueChangedEventArgs
{
    public static ValueChangedEventArgs<T> With<T>(T oldValue, T newValue) => new(oldValue, newValue);
}
