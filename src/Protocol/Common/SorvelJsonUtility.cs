using System.Globalization;
using Harbinet.Foundation;

namespace Harbinet.Sorvel;

/// <summary>
/// The server keeps a player's data flat, under dotted keys such as "stat.total.matchesWon"; records are nested. This unfolds the
/// one into the other. Without the first level, "user.club.id" becomes "club.id" and a key of one part is dropped.
/// </summary>
public static class SorvelJsonUtility
{
    /// <summary>Where a value stays whose key is also the beginning of other keys.</summary>
    const string BaseValue = "_baseValue";

    public static string ToJson(object? value) => RecordJson.WriteSet(value);

    /// <summary>The number or flag that a text reads as; anything else as it is.</summary>
    public static object? TryParseValue(object? value) => value switch
    {
        string text when double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            && double.IsFinite(number) => number,
        string text when bool.TryParse(text, out var flag) => flag,
        _ => value,
    };

    public static Dictionary<string, object?> ToNestedDictionary(string json, bool includeFirstLevel) =>
        Nest(RecordJson.ParseMap(json), includeFirstLevel);

    public static Dictionary<string, object?> Nest(IEnumerable<KeyValuePair<string, object?>> flat, bool includeFirstLevel = true)
    {
        var nested = new Dictionary<string, object?>();
        foreach (var (key, value) in flat)
            if (key.Split('.').AsSpan(includeFirstLevel ? 0 : 1) is { IsEmpty: false } path)
                FillRecursive(nested, path, value);
        return nested;
    }

    public static string ToNestedJson(string json, bool includeFirstLevel) => ToJson(ToNestedDictionary(json, includeFirstLevel));

    public static T FromJson<T>(string json, bool includeFirstLevel) => RecordJson.Read<T>(ToNestedJson(json, includeFirstLevel));

    /// <summary>Members that the text doesn't name keep their values.</summary>
    public static void FromJsonOverwrite(string json, object record, bool includeFirstLevel) =>
        RecordJson.ReadInto(ToNestedJson(json, includeFirstLevel), record);

    public static void FromObjectOverride(object source, object record, bool includeFirstLevel) =>
        FromJsonOverwrite(ToJson(source), record, includeFirstLevel);

    static void FillRecursive(Dictionary<string, object?> map, ReadOnlySpan<string> path, object? value)
    {
        var key = path[0];
        var isTaken = map.TryGetValue(key, out var held);
        var inner = held as Dictionary<string, object?>;
        if (path.Length > 1)
        {
            map[key] = inner ??= isTaken ? new() { [BaseValue] = held } : [];
            FillRecursive(inner, path[1..], value);
        }
        else if (inner is not null)
            inner[BaseValue] = value;
        else
        {
            if (isTaken)
                LogManager.GetLogger(nameof(SorvelJsonUtility)).Warning("Overriding value for key {0}", key);
            map[key] = value;
        }
    }
}
