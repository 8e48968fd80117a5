using Harbinet.Foundation;

namespace Harbinet.FoundationEngine;

/// <summary>
/// A record stored as JSON. Each read gives a fresh object, except for the default, which is always the same one.
/// Text that can't be read counts as no value: the next write replaces it.
/// </summary>
public class PersistentJson<T>(string key, T defaultValue) : PersistentProperty<T>(key, defaultValue)
{
    protected override T Get()
    {
        try
        {
            var json = Preferences.GetString(Key);
            return json.Length > 0 && JsonText.FromJson<T>(json) is { } value ? value : DefaultValue;
        }
        catch (Exception)
        {
            return DefaultValue;
        }
    }

    protected override void Set(T value) => Preferences.SetString(Key, JsonText.ToJson(value));
}
