namespace Harbinet.FoundationEngine;

public class PersistentInt(string key, int defaultValue) : PersistentProperty<int>(key, defaultValue)
{
    protected override int Get() => Preferences.GetInt(Key, DefaultValue);

    protected override void Set(int value) => Preferences.SetInt(Key, value);
}

public class PersistentFloat(string key, float defaultValue) : PersistentProperty<float>(key, defaultValue)
{
    protected override float Get() => Preferences.GetFloat(Key, DefaultValue);

    protected override void Set(float value) => Preferences.SetFloat(Key, value);
}

public class PersistentString(string key, string defaultValue) : PersistentProperty<string>(key, defaultValue)
{
    protected override string Get() => Preferences.GetString(Key, DefaultValue);

    protected override void Set(string value) => Preferences.SetString(Key, value);
}

/// <summary>Stored as 1 and 0.</summary>
public class PersistentBool(string key, bool defaultValue) : PersistentProperty<bool>(key, defaultValue)
{
    protected override bool Get() => Preferences.GetInt(Key, DefaultValue ? 1 : 0) != 0;

    protected override void Set(bool value) => Preferences.SetInt(Key, value ? 1 : 0);
}

/// <summary>Stored as text and always read back in UTC.</summary>
public class PersistentDateTime(string key, string format, DateTime? defaultValue = null)
    : PersistentProperty<DateTime>(key, defaultValue ?? DateTime.MinValue)
{
    protected string Format { get; } = format;

    protected string DefaultStored { get; } = DateTimeUtils.ConvertDateToString(defaultValue ?? DateTime.MinValue, format);

    protected override DateTime Get() => DateTimeUtils.ParseStringToDate(Preferences.GetString(Key, DefaultStored), "O");

    protected override void Set(DateTime value) => Preferences.SetString(Key, DateTimeUtils.ConvertDateToString(value, Format));
}
