namespace Harbinet.App;

public static class IndexOfPredicate
{
    /// <summary>Of the first that fits; -1 when none does.</summary>
    public static int IndexOf<T>(this IEnumerable<T> source, Func<T, bool> predicate)
    {
        foreach (var (index, item) in source.Index())
            if (predicate(item))
                return index;
        return -1;
    }
}
