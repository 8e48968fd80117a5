using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace Harbinet.Foundation;

/// <summary>Fills records from JSON. Wherever a value can't be had the result is null, and the field keeps what it held.</summary>
sealed class RecordReader(
    Action<JsonRemark>? remark, Func<Type, string, object?>? byName = null, Action<object, Func<string>>? seen = null,
    bool isBounded = false)
{
    static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;
    static readonly ILogger Log = LogManager.GetLogger(nameof(RecordJson));

    readonly List<(string? Key, int Index)> path = [];
    Func<string>? pathText;

    /// <summary>What the field that is being read may hold.</summary>
    (int Characters, int Entries) most = isBounded ? (BoundAttribute.Characters, BoundAttribute.Entries) : (int.MaxValue, int.MaxValue);

    public static object? Plain(JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.Object => PlainMap(json),
        JsonValueKind.Array => json.EnumerateArray().Select(Plain).ToList(),
        JsonValueKind.String => TextOf(json),
        JsonValueKind.Number => json.TryGetInt64(out var whole) ? (object)whole : json.GetDouble(),
        JsonValueKind.True or JsonValueKind.False => json.GetBoolean(),
        _ => null,
    };

    /// <summary>An empty collection that fits the type; null when the type is no collection.</summary>
    public static object? Empty(Type type)
    {
        if (type.IsArray)
            return Array.CreateInstance(type.GetElementType()!, 0);
        if (!type.IsGenericType || !type.IsAssignableTo(typeof(IEnumerable)))
            return null;
        var arguments = type.GetGenericArguments();
        return Activator.CreateInstance(!type.IsInterface
            ? type : (arguments.Length == 2 ? typeof(Dictionary<,>) : typeof(List<>)).MakeGenericType(arguments));
    }

    public object? Read(JsonElement json, Type type, object? existing)
    {
        if (json.ValueKind == JsonValueKind.Null)
            return null;
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (isBounded && !RecordShape.IsRecord(type) && IsTooLong(json, isWhole: type == typeof(object) || type == typeof(JsonElement)))
        {
            Remark(isUnknownKey: false, isTooLong: true);
            return null;
        }

        if (type == typeof(object))
            return Plain(json);
        if (type == typeof(JsonElement))
            return json.Clone();

        // Where things are named, no name is an empty slot.
        if (byName is not null && type != typeof(string) && json.ValueKind == JsonValueKind.String && json.ValueEquals(""))
            return null;

        var value = json.ValueKind switch
        {
            JsonValueKind.Object when RecordShape.IsRecord(type) => ReadRecord(json, type, existing),
            JsonValueKind.Object =>
                Empty(type) is IDictionary map ? ReadMap(json, type.GetGenericArguments(), existing as IDictionary, map) : null,
            JsonValueKind.Array => ReadList(json, type),
            JsonValueKind.Number => Scalar(json.GetRawText(), type) ?? Truncated(json, type),
            JsonValueKind.String => Scalar(TextOf(json), type) ?? byName?.Invoke(type, TextOf(json)),
            _ => Scalar(type == typeof(bool) || type == typeof(string) ? json.GetRawText() : json.GetBoolean() ? "1" : "0", type),
        };
        if (value is null)
            Remark(isUnknownKey: false);
        return value;
    }

    object? ReadRecord(JsonElement json, Type type, object? record)
    {
        if (record is null && type.IsAbstract)
            return null;
        var shape = RecordShape.Of(record?.GetType() ?? type);
        // Passing over thousands of keys that nobody reads would take longer than the call.
        if (isBounded && json.GetPropertyCount() > shape.ByKey.Count + BoundAttribute.Entries)
        {
            Remark(isUnknownKey: false, isTooLong: true);
            return null;
        }

        record ??= shape.Blank();
        var outer = most;
        foreach (var entry in json.EnumerateObject())
        {
            path.Add((NameOf(entry), 0));
            if (isBounded)
                most =
                    shape.Bounds.TryGetValue(NameOf(entry), out var own) ? (own, own) : (BoundAttribute.Characters, BoundAttribute.Entries);
            if (!shape.ByKey.TryGetValue(NameOf(entry), out var field))
                Remark(isUnknownKey: true);
            else if (Read(entry.Value, field.FieldType, RecordShape.IsRecord(field.FieldType) ? field.GetValue(record) : null) is { } value)
                field.SetValue(record, value);
            path.RemoveAt(path.Count - 1);
        }

        most = outer;
        (record as IAfterRead)?.OnAfterRead();
        seen?.Invoke(record, pathText ??= () => PathText);
        return record;
    }

    IDictionary ReadMap(JsonElement json, Type[] types, IDictionary? existing, IDictionary empty)
    {
        var map = existing ?? empty;
        var holdsTexts = !isBounded && types[0] == typeof(string) && types[1] == typeof(string);
        foreach (var entry in json.EnumerateObject())
        {
            if (map.Count >= RecordJson.LongestList)
            {
                TellOfRest();
                break;
            }

            // What is stored of players is full of these, and a list may be of a hundred players.
            if (holdsTexts && entry.Value.ValueKind == JsonValueKind.String)
            {
                map[NameOf(entry)] = TextOf(entry.Value);
                continue;
            }

            path.Add((NameOf(entry), 0));
            if (Scalar(NameOf(entry), types[0]) is not { } key)
                Remark(isUnknownKey: true);
            else if (Read(entry.Value, types[1], null) is var value && (value is not null || types[1] == typeof(object)))
                map[key] = value;
            path.RemoveAt(path.Count - 1);
        }

        return map;
    }

    object? ReadList(JsonElement json, Type type)
    {
        if (RecordShape.IsRecord(type) || Empty(type) is null or IDictionary)
            return null;
        var itemType = type.GetElementType() ?? type.GetGenericArguments()[0];
        var items = Array.CreateInstance(itemType, Math.Min(json.GetArrayLength(), RecordJson.LongestList));
        var index = 0;
        foreach (var item in json.EnumerateArray())
        {
            if (index == items.Length)
            {
                TellOfRest();
                break;
            }

            path.Add((null, index));
            if (item.ValueKind == JsonValueKind.Null && itemType != typeof(object))
                Remark(isUnknownKey: false);
            items.SetValue(Read(item, itemType, null), index++);
            path.RemoveAt(path.Count - 1);
        }

        return type.IsArray ? items : Activator.CreateInstance(Empty(type)!.GetType(), items);
    }

    /// <param name="isWhole">Its parts aren't read one by one afterwards.</param>
    bool IsTooLong(JsonElement json, bool isWhole) => json.ValueKind switch
    {
        JsonValueKind.String => TextOf(json).Length > most.Characters,
        JsonValueKind.Array => json.GetArrayLength() > most.Entries
            || isWhole && json.EnumerateArray().Any(item => IsTooLong(item, isWhole)),
        JsonValueKind.Object => json.GetPropertyCount() > most.Entries
            || isWhole && json.EnumerateObject().Any(item => IsTooLong(item.Value, isWhole)),
        _ => false,
    };

    static object? Scalar(string text, Type type)
    {
        if (type == typeof(string))
            return text;
        if (type.IsEnum)
            return Enum.TryParse(type, text, ignoreCase: true, out var choice) ? choice : null;
        if (type == typeof(byte[]))
            return System.Buffers.Text.Base64.IsValid(text) ? Convert.FromBase64String(text) : null;
        if (type == typeof(TimeSpan))
            return TimeSpan.TryParse(text, Invariant, out var span) ? span : null;
        if (type == typeof(Guid))
            return Guid.TryParse(text, out var id) ? id : null;
        if (type == typeof(DateTimeOffset))
            return DateTimeOffset.TryParse(text, Invariant, DateTimeStyles.AssumeUniversal, out var instant) ? instant : null;

        return Type.GetTypeCode(type) switch
        {
            TypeCode.Boolean =>
                bool.TryParse(text, out var flag) ? flag : long.TryParse(text, Invariant, out var number) ? number != 0 : null,
            TypeCode.Int32 => int.TryParse(text, Invariant, out var number) ? number : null,
            TypeCode.Int64 => long.TryParse(text, Invariant, out var number) ? number : null,
            TypeCode.UInt32 => uint.TryParse(text, Invariant, out var number) ? number : null,
            TypeCode.UInt64 => ulong.TryParse(text, Invariant, out var number) ? number : null,
            TypeCode.Int16 => short.TryParse(text, Invariant, out var number) ? number : null,
            TypeCode.Byte => byte.TryParse(text, Invariant, out var number) ? number : null,
            TypeCode.Single =>
                float.TryParse(text, NumberStyles.Float, Invariant, out var number) && float.IsFinite(number) ? number : null,
            TypeCode.Double =>
                double.TryParse(text, NumberStyles.Float, Invariant, out var number) && double.IsFinite(number) ? number : null,
            TypeCode.Decimal => decimal.TryParse(text, NumberStyles.Float, Invariant, out var number) ? number : null,
            TypeCode.DateTime =>
                DateTime.TryParse(text, Invariant, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var date)
                    ? date
                    : null,
            _ => null,
        };
    }

    /// <summary>A number such as 3.0 in a whole-number field.</summary>
    static object? Truncated(JsonElement json, Type type) =>
        json.TryGetDecimal(out var number) ? Scalar(decimal.Truncate(number).ToString(Invariant), type) : null;

    static Dictionary<string, object?> PlainMap(JsonElement json)
    {
        var map = new Dictionary<string, object?>();
        foreach (var entry in json.EnumerateObject())
            map[NameOf(entry)] = Plain(entry.Value);
        return map;
    }

    static string NameOf(JsonProperty entry)
    {
        try
        {
            return entry.Name;
        }
        catch (InvalidOperationException error)
        {
            throw new JsonException("A name holds half a character.", error);
        }
    }

    static string TextOf(JsonElement json)
    {
        try
        {
            return json.GetString()!;
        }
        catch (InvalidOperationException error)
        {
            throw new JsonException("A text holds half a character.", error);
        }
    }

    string PathText => string.Concat(path.Select(static step => step.Key is null ? $"[{step.Index}]" : "." + step.Key)).TrimStart('.');

    /// <summary>The catalogue may need more of them one day.</summary>
    void TellOfRest() => Log.Warning("Only {0} entries of \"{1}\" are read.", RecordJson.LongestList, PathText);

    void Remark(bool isUnknownKey, bool isTooLong = false) =>
        remark?.Invoke(new(PathText, isUnknownKey, isTooLong));
}
