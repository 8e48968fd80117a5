using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Harbinet.Analytics;

/// <summary>
/// What events and contexts share: a schema, and how they are written. The parameters of a record are its data fields, in
/// the collector's order. Every <c>GetWith</c> gives a record of its own and every <c>With…</c> a changed copy, so one that
/// waits to be sent is never overwritten by the next.
/// </summary>
public abstract record AnalyticsRecord
{
    protected const string FirstVersion = "1-0-0";

    static readonly JsonWriterOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    static readonly Dictionary<Type, PropertyInfo[]> FieldsByType = [];

    readonly string version;
    readonly bool ofThisGame;

    protected AnalyticsRecord(string version, bool ofThisGame) => (this.version, this.ofThisGame) = (version, ofThisGame);

    /// <summary>The schema's name is the class's: <c>FeatureCtx</c> is "feature_ctx".</summary>
    public string Schema =>
        $"depot:com.harbinet{Family}/analytics/{SchemaName}/{version}";

    /// <summary>Schemas of one family are kept together.</summary>
    protected virtual string Family => ofThisGame ? ".pelmora" : "";

    protected virtual string SchemaName => JsonNamingPolicy.SnakeCaseLower.ConvertName(GetType().Name);

    /// <summary>Unset texts are written empty, and so are unset arrays.</summary>
    public string ToJson()
    {
        using var bytes = new MemoryStream();
        using (var json = new Utf8JsonWriter(bytes, Readable))
        {
            json.WriteStartObject();
            WriteFields(json, this);
            WriteTail(json);
            json.WriteEndObject();
        }

        return Encoding.UTF8.GetString(bytes.GetBuffer(), 0, (int)bytes.Length);
    }

    /// <summary>What follows the data fields.</summary>
    protected virtual void WriteTail(Utf8JsonWriter json) => json.WriteString("_schema", Schema);

    protected static PropertyInfo[] FieldsOf(Type type)
    {
        lock (FieldsByType)
        {
            if (!FieldsByType.TryGetValue(type, out var fields))
                FieldsByType[type] = fields =
                    [.. type.GetConstructors().Single().GetParameters().Select(field => type.GetProperty(field.Name!)!)];
            return fields;
        }
    }

    static void WriteFields(Utf8JsonWriter json, object record)
    {
        foreach (var field in FieldsOf(record.GetType()))
        {
            json.WritePropertyName(field.Name);
            WriteValue(json, field.GetValue(record) ?? (field.PropertyType.IsArray ? Array.Empty<string>() : ""));
        }
    }

    static void WriteValue(Utf8JsonWriter json, object? value)
    {
        switch (value)
        {
            case null or string or Enum:
                json.WriteStringValue(value?.ToString() ?? "");
                break;
            case DateTime date:
                json.WriteStringValue(date.ToString("O", CultureInfo.InvariantCulture));
                break;
            case bool flag:
                json.WriteBooleanValue(flag);
                break;
            case long whole:
                json.WriteNumberValue(whole);
                break;
            case double number:
                json.WriteNumberValue(double.IsFinite(number) ? number : 0);
                break;
            case IEnumerable elements:
                json.WriteStartArray();
                foreach (var element in elements)
                    WriteValue(json, element);
                json.WriteEndArray();
                break;
            default:
                json.WriteStartObject();
                WriteFields(json, value);
                json.WriteEndObject();
                break;
        }
    }
}

/// <summary>Something that happened and is worth knowing about: an <see cref="Action"/> in the area <see cref="Type"/>.</summary>
public abstract record AnalyticsEvent : AnalyticsRecord
{
    protected AnalyticsEvent(string type, string action, string version = FirstVersion, bool ofThisGame = false)
        : base(version, ofThisGame) => (Type, Action) = (type, action);

    public string Type { get; }

    public string Action { get; }

    /// <summary>For events that only ever have one reason.</summary>
    protected virtual string? FixedReason => null;

    protected override void WriteTail(Utf8JsonWriter json)
    {
        json.WriteString("action", Action);
        if (FixedReason is { } reason)
            json.WriteString("reason", reason);
        json.WriteString("type", Type);
        base.WriteTail(json);
    }
}

/// <summary>The circumstances that travel with an event.</summary>
public abstract record AnalyticsContext : AnalyticsRecord
{
    protected AnalyticsContext(string version = FirstVersion, bool ofThisGame = false) : base(version, ofThisGame) { }
}
