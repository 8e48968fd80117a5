namespace Harbinet.Zivazo.Core.Rules;

/// <summary>Compares by the first of several comparisons that tells two values apart.</summary>
public sealed class CascadeComparer<T> : IComparer<T>
{
    readonly Comparison<T>[] comparers;

    public CascadeComparer(params Comparison<T>[] comparers)
    {
        ArgumentNullException.ThrowIfNull(comparers);
        this.comparers = comparers;
    }

    public int Compare(T? x, T? y)
    {
        if (x is null)
            return y is null ? 0 : -1;
        if (y is null)
            return 1;
        foreach (var comparer in comparers)
            if (comparer(x, y) is var result and not 0)
                return result;
        return 0;
    }
}
