namespace Zivazo;

/// <summary>Counts by key, such as amounts of currencies. What these methods build never holds a count of 0.</summary>
public static class DictionaryExtension
{
    /// <summary>Both added up; where one is missing, the other itself.</summary>
    public static Dictionary<TKey, long> Sum<TKey>(this Dictionary<TKey, long>? a, Dictionary<TKey, long>? b) where TKey : notnull
    {
        if (a is null || b is null)
            return a ?? b ?? [];
        var sum = new Dictionary<TKey, long>(a.Count + b.Count);
        foreach (var (key, count) in a)
            sum.Add(key, count, 0);
        foreach (var (key, count) in b)
            sum.Add(key, count, 0);
        return sum;
    }

    /// <summary>What has to be added to get from one to the other; null when there is no other.</summary>
    public static Dictionary<TKey, long>? GetDeltaDictionary<TKey>(
        this Dictionary<TKey, long> fromDictionary, Dictionary<TKey, long>? toDictionary)
        where TKey : notnull
    {
        if (toDictionary is null)
            return null;
        var delta = new Dictionary<TKey, long>();
        foreach (var (key, count) in toDictionary)
            delta.Add(key, count, 0);
        foreach (var (key, count) in fromDictionary)
            delta.Add(key, -count, 0);
        return delta;
    }

    /// <summary>The same for small counts, and null when nothing differs.</summary>
    public static Dictionary<TKey, int>? GetDeltaDictionary<TKey>(
        this Dictionary<TKey, int> fromDictionary, Dictionary<TKey, int>? toDictionary)
        where TKey : notnull
    {
        if (toDictionary is null)
            return null;
        var delta = new Dictionary<TKey, int>();
        foreach (var (key, count) in toDictionary)
            delta.Add(key, count, 0);
        foreach (var (key, count) in fromDictionary)
            delta.Add(key, -count, 0);
        return delta.Count == 0 ? null : delta;
    }

    public static TValue GetValueOrCreate<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key) where TValue : new()
    {
        if (!dictionary.TryGetValue(key, out var value))
            dictionary.Add(key, value = new TValue());
        return value;
    }

    /// <summary>Like ToDictionary, but items with the same key add up.</summary>
    public static Dictionary<TKey, long> ToSafeDictionary<TItem, TKey>(
        this IEnumerable<TItem> source, Func<TItem, TKey> keySelector, Func<TItem, long> numberSelector) where TKey : notnull
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(keySelector);
        ArgumentNullException.ThrowIfNull(numberSelector);
        var counts = new Dictionary<TKey, long>();
        foreach (var item in source)
            counts.Add(keySelector(item), numberSelector(item), 0);
        return counts;
    }

    static void Add<TKey, TCount>(this Dictionary<TKey, TCount> counts, TKey key, TCount count, TCount none)
        where TKey : notnull where TCount : System.Numerics.INumber<TCount>
    {
        var total = counts.GetValueOrDefault(key, none) + count;
        if (total == none)
            counts.Remove(key);
        else
            counts[key] = total;
    }
}
