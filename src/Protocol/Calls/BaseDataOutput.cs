using System.Collections;
using Harbinet.Foundation;

namespace Zivazo;

/// <summary>
/// The base of every answer. It is read twice: into the record's fields, and whole into a dictionary, in which lie the
/// parts that any answer may carry.
/// </summary>
public class BaseDataOutput : IReadOnlyDictionary<string, object?>
{
    static readonly Dictionary<string, object?> Nothing = [];

    /// <summary>Missing where the answer was no JSON object, and on the server's side.</summary>
    public Dictionary<string, object?>? BaseDictionary { get; set; }

    public ServerError? Error => Get<ServerError>("error");

    public IEnumerable<string> Keys => Entries.Keys;
    public IEnumerable<object?> Values => Entries.Values;
    public int Count => Entries.Count;

    Dictionary<string, object?> Entries => BaseDictionary ?? Nothing;

    public object? this[string key] => Entries[key];

    /// <summary>The object under a key as a record; each point in the key leads one object deeper. Any other value is nothing.</summary>
    public T? Get<T>(string key)
    {
        var map = BaseDictionary;
        foreach (var segment in key.Split('.'))
            map = map?.GetValueOrDefault(segment) as Dictionary<string, object?>;
        return map is null ? default : RecordJson.Convert<T>(map);
    }

    public bool ContainsKey(string key) => Entries.ContainsKey(key);
    public bool TryGetValue(string key, out object? value) => Entries.TryGetValue(key, out value);
    public IEnumerator<KeyValuePair<string, object?>> GetEnumerator() => Entries.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
