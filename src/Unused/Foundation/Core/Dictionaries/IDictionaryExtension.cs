namespace Harbinet.Foundation.DictionaryExtensions;

/// <summary>Looking up with a default; the dictionary never changes.</summary>
public static class IDictionaryExtension
{
    public static TValue? GetValueOrDefault<TKey, TValue>(
        this IDictionary<TKey, TValue> dictionary, TKey key, TValue? defaultValue = default) =>
        dictionary.TryGetValue(key, out var value) ? value : defaultValue;

    // A Dictionary also fits the base library's method of this name; the closer type decides between the two.
    public static TValue? GetValueOrDefault<TKey, TValue>(
        this Dictionary<TKey, TValue> dictionary, TKey key, TValue? defaultValue = default) where TKey : notnull =>
        dictionary.TryGetValue(key, out var value) ? value : defaultValue;

    public static TValue GetValueOrDefault<TKey, TValue>(
        this IDictionary<TKey, TValue> dictionary, TKey key, Func<TValue> lazyDefault) =>
        dictionary.TryGetValue(key, out var value) ? value : lazyDefault();
}

/// <summary>Looking up a value that is made and kept when it is missing.</summary>
public static class IDictionaryGetExtension
{
    public static TValue Get<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key) where TValue : new() =>
        dictionary.Get(key, () => new TValue());

    public static TValue Get<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, Func<TValue> factory)
    {
        if (!dictionary.TryGetValue(key, out var value))
            dictionary[key] = value = factory();
        return value;
    }
}
