using System.Collections;

namespace Zivazo;

/// <summary>A request whose keys are chosen while the game runs.</summary>
public abstract class BaseDictionaryDataInput : BaseDataInput, IDictionary<string, object?>
{
    readonly IDictionary<string, object?> _baseDictionary;

    protected BaseDictionaryDataInput() =>
        _baseDictionary = new OrderedDictionary<string, object?> { [nameof(appVersion)] = appVersion, [nameof(bundleID)] = bundleID };

    public override ISerializer Serializer => new DictionarySerializer();

    public ICollection<string> Keys => _baseDictionary.Keys;
    public ICollection<object?> Values => _baseDictionary.Values;
    public int Count => _baseDictionary.Count;
    public bool IsReadOnly => _baseDictionary.IsReadOnly;

    public object? this[string key]
    {
        get => _baseDictionary[key];
        set => _baseDictionary[key] = value;
    }

    public void Add(string key, object? value) => _baseDictionary.Add(key, value);
    public void Add(KeyValuePair<string, object?> item) => _baseDictionary.Add(item);
    public bool Remove(string key) => _baseDictionary.Remove(key);
    public bool Remove(KeyValuePair<string, object?> item) => _baseDictionary.Remove(item);
    public void Clear() => _baseDictionary.Clear();
    public bool ContainsKey(string key) => _baseDictionary.ContainsKey(key);
    public bool Contains(KeyValuePair<string, object?> item) => _baseDictionary.Contains(item);
    public bool TryGetValue(string key, out object? value) => _baseDictionary.TryGetValue(key, out value);
    public void CopyTo(KeyValuePair<string, object?>[] array, int arrayIndex) => _baseDictionary.CopyTo(array, arrayIndex);
    public IEnumerator<KeyValuePair<string, object?>> GetEnumerator() => _baseDictionary.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
