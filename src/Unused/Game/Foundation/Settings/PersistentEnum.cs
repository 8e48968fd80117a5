using System.Globalization;

namespace Harbinet.FoundationEngine;

/// <summary>Stored as the value's number. A number without a name is kept and handed out as it is.</summary>
public class PersistentEnum<T>(string key, T defaultValue) : PersistentProperty<T>(key, defaultValue) where T : struct, Enum
{
    public int IntValue
    {
        get => Preferences.GetInt(Key, DefaultStored);
        set => Preferences.SetInt(Key, value);
    }

    protected int DefaultStored { get; } = ToInt(defaultValue);

    protected override T Get() => (T)Enum.ToObject(typeof(T), IntValue);

    protected override void Set(T value)
    {
        if (!Enum.IsDefined(value))
            Log.Error($"Undefined value ({value}) for enum type {typeof(T).FullName}");
        IntValue = ToInt(value);
    }

    static int ToInt(T value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);
}
