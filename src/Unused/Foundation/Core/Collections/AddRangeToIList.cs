namespace Harbinet.Foundation;

public static class AddRangeToIList
{
    /// <summary>One after the other, through the list's own way of adding.</summary>
    public static void AddRange<T>(this IList<T> list, IEnumerable<T> added)
    {
        foreach (var item in added)
            list.Add(item);
    }
}
