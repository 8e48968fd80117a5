using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Harbinet.Protocol.Matches;

/// <summary>
/// The JSON of match messages. Reading takes the backslashes out of a text without undoing its escapes: "\n" arrives as "n".
/// </summary>
static class PayloadText
{
    public static string Write(IEnumerable<object?> values) => Append(new(), values).ToString();

    public static List<object?> Read(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            return ValueOf(document.RootElement) as List<object?> ?? throw new ArgumentException("A match message must be a JSON array.");
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidOperationException)
        {
            throw new ArgumentException("A match message must be a JSON array.", error);
        }
    }

    static object? ValueOf(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Array => element.EnumerateArray().Select(ValueOf).ToList(),
        JsonValueKind.Object => element.EnumerateObject().DistinctBy(member => member.Name)
            .ToDictionary(member => member.Name, member => ValueOf(member.Value)),
        JsonValueKind.String => element.GetRawText()[1..^1].Replace("\\", ""),
        JsonValueKind.Number when element.GetRawText().Contains('.') => element.GetDouble(),
        JsonValueKind.Number => element.TryGetInt32(out var whole) ? whole : 0,
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        _ => null,
    };

    static StringBuilder Append(StringBuilder json, object? value) => value switch
    {
        null => json.Append("null"),
        bool yes => json.Append(yes ? "true" : "false"),
        string text => AppendText(json, text),
        SorvelData nested => AppendMembers(json, new() { ["RawData"] = nested.RawData, ["UUID"] = nested.UUID }),
        Dictionary<string, object?> members => AppendMembers(json, members),
        IEnumerable<object?> values => AppendAll(json.Append('['), values, item => Append(json, item)).Append(']'),
        _ => json.Append(Convert.ToString(value, CultureInfo.InvariantCulture)),
    };

    static StringBuilder AppendMembers(StringBuilder json, Dictionary<string, object?> members) =>
        AppendAll(json.Append('{'), members, member => Append(AppendText(json, member.Key).Append(':'), member.Value)).Append('}');

    static StringBuilder AppendAll<T>(StringBuilder json, IEnumerable<T> items, Action<T> append)
    {
        var start = json.Length;
        foreach (var item in items)
        {
            if (json.Length > start)
                json.Append(',');
            append(item);
        }

        return json;
    }

    static StringBuilder AppendText(StringBuilder json, string text)
    {
        json.Append('"');
        foreach (var letter in text)
        {
            var escape = "\"\\\n\r\t\b\f".IndexOf(letter);
            if (escape >= 0)
                json.Append('\\').Append("\"\\nrtbf"[escape]);
            else if (letter < ' ')
                json.Append($"\\u{(int)letter:X4}");
            else
                json.Append(letter);
        }

        return json.Append('"');
    }
}
