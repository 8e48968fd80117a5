using System.Globalization;

namespace Harbinet.Foundation.DictionaryExtensions;

/// <summary>
/// Reads a loosely typed record, such as a parsed JSON object. A value that is missing or can't be converted to the
/// wanted type reads as absent, it never throws.
/// </summary>
public static class IDictionaryReadExtension
{
    /// <summary>Adds the value unless the key is there, even if it holds nothing.</summary>
    public static bool WriteDefault(this IDictionary<string, object?> data, string key, object? value)
    {
        if (data.ContainsKey(key))
            return false;
        data.Add(key, value);
        return true;
    }

    public static T? Read<T>(this IDictionary<string, object?> data, string key) where T : class
    {
        CheckArguments(data, key);
        return data.TryGetValue(key, out var value) && TryConvert<T>(value, out var result) ? result : null;
    }

    public static T? ReadStruct<T>(this IDictionary<string, object?> data, string key) where T : struct
    {
        CheckArguments(data, key);
        return data.TryGetValue(key, out var value) && TryConvert<T>(value, out var result) ? result : null;
    }

    /// <summary>Reads a whole number as the enumeration value with that number, whether it has a name or not.</summary>
    public static T? ReadEnum<T>(this IDictionary<string, object?> data, string key) where T : struct
    {
        CheckArguments(data, key);
        if (!typeof(T).IsEnum)
            throw new ArgumentException("Type Parameter must be an enum type");
        return data.TryGetValue(key, out var value) && TryConvertToEnum<T>(value, out var result) ? result : null;
    }

    /// <summary>Writes the field only when the record has a fitting value.</summary>
    public static bool TryRead<T>(this IDictionary<string, object?> data, string key, ref T field)
    {
        if (!data.TryGetValue(key, out var value))
            return false;
        if (!(typeof(T).IsEnum && TryConvertToEnum<T>(value, out var result)) && !TryConvert(value, out result))
            return false;
        field = result!;
        return true;
    }

    /// <summary>With <paramref name="writeNull"/>, a key that is there but holds nothing empties the field.</summary>
    public static bool TryRead<T>(this IDictionary<string, object?> data, string key, ref T? field, bool writeNull) where T : class
    {
        if (data.TryRead(key, ref field))
            return true;
        if (!writeNull || !data.TryGetValue(key, out var value) || value != null)
            return false;
        field = null;
        return true;
    }

    public static void ReadValue<T>(this IDictionary<string, object?> data, string key, ref T field, T defaultValue)
    {
        if (!data.TryRead(key, ref field))
            field = defaultValue;
    }

    static void CheckArguments(object data, string key)
    {
        ArgumentNullException.ThrowIfNull(data);
        ArgumentNullException.ThrowIfNull(key);
    }

    static bool TryConvert<T>(object? value, out T? result)
    {
        result = default;
        if (value is T typed)
        {
            result = typed;
            return true;
        }
        if (value is not IConvertible)
            return false;
        try
        {
            result = (T)Convert.ChangeType(value, typeof(T), CultureInfo.InvariantCulture);
            return true;
        }
        catch (Exception error) when (error is InvalidCastException or FormatException or OverflowException or ArgumentException)
        {
            return false;
        }
    }

    static bool TryConvertToEnum<T>(object? value, out T? result)
    {
        result = default;
        if (value is not (T or sbyte or byte or short or ushort or int or uint or long or ulong))
            return false;
        result = (T)Enum.ToObject(typeof(T), value);
        return true;
    }
}
