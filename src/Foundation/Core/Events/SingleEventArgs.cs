namespace Harbinet.Foundation;

/// <summary>Event data that carries one value and converts from and to it.</summary>
public class SingleEventArgs<T>(T value) : EventArgs
{
    public T Value { get; set; } = value;

    public static implicit operator SingleEventArgs<T>(T value) => new(value);

    public static implicit operator T(SingleEventArgs<T> args) => args.Value;

    public override string ToString() => $"[SingleEventArgs: Value={Value}]";
}
