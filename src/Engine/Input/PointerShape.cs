namespace Harbinet.Engine;

public enum PointerShape
{
    Arrow,
    Hand,
    Text,
}

/// <summary>Says what the pointer looks like over its object and below it. The nearest one counts.</summary>
public interface IPointerShaper
{
    PointerShape PointerShape { get; }
}
