namespace Harbinet.App;

/// <summary>One value that several can share and change.</summary>
public sealed class Ref<T>(T value) where T : struct
{
    public T Value { get; set; } = value;

    public static implicit operator T(Ref<T> reference) => reference.Value;

    public static implicit operator Ref<T>(T value) => new(value);

    public override string? ToString() => Value.ToString();
}
