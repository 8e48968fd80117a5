using System.Text.Json;

namespace Harbinet.Foundation;

/// <summary>
/// Records as JSON and back. A record's keys are its public fields and its <see cref="StoredAttribute"/> members, those
/// of its bases first; of C# records and anonymous types also the automatic properties. Reading forgives: a missing key
/// keeps its default, an unknown one is passed over, and numbers, flags and texts stand in for each other.
/// </summary>
public static class RecordJson
{
    static readonly JsonDocumentOptions Forgiving = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>
    /// Further entries of a list or map are left out. A server can send hundreds of thousands, and where the game compares each with all,
    /// its window would stand still for minutes.
    /// </summary>
    public static int LongestList { get; set; } = int.MaxValue;

    /// <summary>Writes every field: an unset text as "", an unset list as [], an unset record with its defaults.</summary>
    public static string Write(object? value) => new RecordWriter(fillUnset: true).Text(value);

    /// <summary>Leaves out the fields that are null.</summary>
    public static string WriteSet(object? value) => new RecordWriter(fillUnset: false).Text(value);

    /// <param name="remark">Hears of each key that nothing reads and each value that doesn't fit its field.</param>
    /// <exception cref="JsonException">The text is no JSON, or not of the record's shape.</exception>
    /// <param name="seen">Gets every record that was read, and its path.</param>
    public static T Read<T>(string json, Action<JsonRemark>? remark = null, Action<object, Func<string>>? seen = null) =>
        (T)Read(json, typeof(T), null, remark, seen: seen);

    public static object Read(string json, Type type, Action<JsonRemark>? remark = null) => Read(json, type, null, remark);

    /// <summary>For what strangers send: a text or list beyond its <see cref="BoundAttribute"/> is remarked upon and left out.</summary>
    public static object ReadBounded(string json, Type type, Action<JsonRemark> remark) => Read(json, type, null, remark, isBounded: true);

    /// <summary>For records that name what JSON can't hold, such as pictures.</summary>
    /// <param name="byName">Finds the object of a type that a text stands for.</param>
    public static T ReadNaming<T>(string json, Func<Type, string, object?> byName, Action<JsonRemark>? remark = null) =>
        (T)Read(json, typeof(T), null, remark, byName);

    /// <summary>Overwrites what the text names, in nested records too, and leaves the rest alone.</summary>
    public static void ReadInto(string json, object target, Action<JsonRemark>? remark = null) =>
        Read(json, target.GetType(), target, remark);

    /// <summary>
    /// Plain values: <c>Dictionary&lt;string, object?&gt;</c>, <c>List&lt;object?&gt;</c>, string, long, double, bool or null.
    /// </summary>
    public static object? Parse(string json)
    {
        using var document = JsonDocument.Parse(json, Forgiving);
        return RecordReader.Plain(document.RootElement);
    }

    /// <exception cref="JsonException">The text is no JSON object.</exception>
    public static Dictionary<string, object?> ParseMap(string json) =>
        Parse(json) as Dictionary<string, object?> ?? throw new JsonException("The text is JSON, but no object.");

    /// <summary>Reads a record from plain values, or from a record of another class with the same keys.</summary>
    public static T Convert<T>(object value) => Read<T>(WriteSet(value));

    static object Read(
        string json, Type type, object? target, Action<JsonRemark>? remark, Func<Type, string, object?>? byName = null,
        Action<object, Func<string>>? seen = null, bool isBounded = false)
    {
        using var document = JsonDocument.Parse(json, Forgiving);
        return new RecordReader(remark, byName, seen, isBounded).Read(document.RootElement, type, target)
            ?? throw new JsonException($"JSON of the kind {document.RootElement.ValueKind} can't be read as {type.Name}.");
    }
}

/// <summary>Makes a private field or an automatic property part of a record, under its own name or the given key.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class StoredAttribute(string? key = null) : Attribute
{
    public string? Key { get; } = key;
}

/// <summary>Keeps a public field out of a record.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotStoredAttribute : Attribute;

/// <summary>
/// How many characters a text of a request may have, and how many entries a list or map, in this field and in what it holds. Other
/// fields have <see cref="Characters"/> and <see cref="Entries"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class BoundAttribute(int most) : Attribute
{
    public const int Characters = 256;
    public const int Entries = 100;

    public int Most { get; } = most;
}

/// <summary>A record that works something out each time that JSON was read into it.</summary>
public interface IAfterRead
{
    void OnAfterRead();
}

/// <summary>Something that reading passed over, at a path such as "tables[2].cost".</summary>
public readonly record struct JsonRemark(string Path, bool IsUnknownKey, bool IsTooLong = false)
{
    public override string ToString() =>
        IsUnknownKey ? $"nothing reads \"{Path}\"" : $"the value of \"{Path}\" is {(IsTooLong ? "too long" : "of the wrong kind")}";
}
