using System.Diagnostics.CodeAnalysis;

namespace Zivazo;

/// <summary>Objects by their names. An unknown name gives the default one.</summary>
public class GenericObjectConfig<T> : GenericDataConfig<T> where T : EngineObject
{
    public T this[string objectName] => dataList.Find(entry => entry.Name == objectName) ?? defaultData;
}

public sealed class GenericSpriteConfig : GenericObjectConfig<Sprite>;

/// <summary>The named objects of a content pack. The names are read once; entries that come later are not seen.</summary>
public class GenericObjectBundleConfig<T> : GenericDataBundleConfig<T> where T : EngineObject
{
    Dictionary<string, T>? _dictionary;

    public IReadOnlyDictionary<string, T> Dictionary => _dictionary ??= dataList.ToDictionary(NameOf);

    public virtual T this[string objectName] => Dictionary.GetValueOrDefault(objectName) ?? defaultData;

    public virtual IEnumerable<string> Keys => Dictionary.Keys;

    public virtual IEnumerable<T> Values => Dictionary.Values;

    public virtual bool ContainsKey(string objectName) => Dictionary.ContainsKey(objectName);

    public virtual bool TryGetValue(string objectName, [MaybeNullWhen(false)] out T value) => Dictionary.TryGetValue(objectName, out value);

    protected virtual string NameOf(T entry) => entry.Name;
}
