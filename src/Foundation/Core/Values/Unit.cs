namespace Harbinet.Foundation;

/// <summary>The value of an operation that has none to give.</summary>
public sealed class Unit
{
    public static readonly Unit Value = new();

    Unit() { }
}
