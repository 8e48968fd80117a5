using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Harbinet.Foundation;
using Properties = System.Collections.Generic.IEnumerable<Harbinet.Sorvel.Purchasing.ContainerInstance.ContainerOfferProperty>;

namespace Harbinet.Sorvel.Purchasing;

/// <summary>Reads the loosely typed properties of an offer. The server writes numbers alike for every country.</summary>
public static class ContainerPropertiesExtensions
{
    public const string StringType = "string";
    public const string IntType = "integer";
    public const string FloatType = "float";
    public const string BoolType = "boolean";
    public const string CsvType = "csv";

    static readonly ILogger Logger = LogManager.GetLogger(nameof(ContainerPropertiesExtensions));

    /// <summary>A property of another type, or one that doesn't parse, is logged and counts as missing.</summary>
    public static bool TryGet<T>(
        this Properties properties, string key, string type, Func<string, (bool Ok, T Value)> parse, [MaybeNullWhen(false)] out T value)
    {
        value = default;
        if (properties.FirstOrDefault(property => property.key == key) is not { } found)
            return false;
        if (found.type != type)
        {
            Logger.Error("Trying to read property '{0}' as '{1}', but its actual type is '{2}'", key, type, found.type);
            return false;
        }

        var (ok, parsed) = parse(found.value);
        if (ok)
            value = parsed;
        else
            Logger.Error("Property '{0}' is not a valid '{1}' (value: {2})", key, type, found.value);
        return ok;
    }

    public static bool TryGetString(this Properties properties, string key, [MaybeNullWhen(false)] out string value) =>
        properties.TryGet(key, StringType, static text => (true, text), out value);

    public static bool TryGetInt(this Properties properties, string key, out int value) =>
        properties.TryGet(
            key, IntType, static text => (int.TryParse(text, CultureInfo.InvariantCulture, out var number), number), out value);

    public static bool TryGetFloat(this Properties properties, string key, out float value) =>
        properties.TryGet(
            key, FloatType, static text => (float.TryParse(text, CultureInfo.InvariantCulture, out var number), number), out value);

    public static bool TryGetBool(this Properties properties, string key, out bool value) =>
        properties.TryGet(key, BoolType, static text => (bool.TryParse(text, out var flag), flag), out value);

    /// <summary>The pieces aren't trimmed, and empty ones stay.</summary>
    public static bool TryGetArray(this Properties properties, string key, [MaybeNullWhen(false)] out string[] value) =>
        properties.TryGet(key, CsvType, static text => (true, text.Split(',')), out value);

    public static string GetStringOrDefault(this Properties properties, string key, string fallback = "") =>
        properties.TryGetString(key, out var value) ? value : fallback;

    public static int GetIntOrDefault(this Properties properties, string key, int fallback = 0) =>
        properties.TryGetInt(key, out var value) ? value : fallback;

    public static float GetFloatOrDefault(this Properties properties, string key, float fallback = 0) =>
        properties.TryGetFloat(key, out var value) ? value : fallback;

    public static bool GetBoolOrDefault(this Properties properties, string key, bool fallback = false) =>
        properties.TryGetBool(key, out var value) ? value : fallback;

    public static string[] GetArrayOrDefault(this Properties properties, string key, string[]? fallback = null) =>
        properties.TryGetArray(key, out var value) ? value : fallback ?? [];
}
