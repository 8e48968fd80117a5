using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Harbinet.Foundation;

/// <summary>Compact JSON that escapes only what it must: accents and emoji travel as themselves.</summary>
sealed class RecordWriter(bool fillUnset)
{
    const int Deepest = 64;

    readonly StringBuilder text = new();
    readonly List<Type> open = [];

    public string Text(object? value)
    {
        Write(value);
        return text.ToString();
    }

    void Write(object? value)
    {
        switch (value)
        {
            case null: text.Append("null"); break;
            case string words: Quote(words); break;
            case bool flag: text.Append(flag ? "true" : "false"); break;
            case int number: text.Append(CultureInfo.InvariantCulture, $"{number}"); break;
            case long number: text.Append(CultureInfo.InvariantCulture, $"{number}"); break;
            case float number: text.Append(CultureInfo.InvariantCulture, $"{(float.IsFinite(number) ? number : 0)}"); break;
            case double number: text.Append(CultureInfo.InvariantCulture, $"{(double.IsFinite(number) ? number : 0)}"); break;
            case Enum choice: text.Append(choice.ToString("D")); break;
            case DateTime date: Quote(date.ToString("O", CultureInfo.InvariantCulture)); break;
            case DateTimeOffset date: Write(date.UtcDateTime); break;
            case TimeSpan or Guid or char: Quote(value.ToString()!); break;
            case byte[] bytes: text.Append('"').Append(Convert.ToBase64String(bytes)).Append('"'); break;
            case IConvertible number: text.Append(number.ToString(CultureInfo.InvariantCulture)); break;
            case JsonElement element: text.Append(element.GetRawText()); break;
            case var _ when RecordShape.IsRecord(value.GetType()): WriteRecord(value); break;
            case IDictionary map: WriteMap(map); break;
            case IEnumerable items: WriteList(items); break;
            default: text.Append("{}"); break;
        }
    }

    void WriteRecord(object record)
    {
        if (open.Count == Deepest)
            throw new JsonException($"A {record.GetType().Name} contains itself.");
        open.Add(record.GetType());
        text.Append('{');
        foreach (var (key, field) in RecordShape.Of(record.GetType()).Fields)
            if ((field.GetValue(record) ?? (fillUnset ? Unset(field.FieldType) : null)) is { } value)
                WriteEntry(key, value);
        Close('}');
        open.RemoveAt(open.Count - 1);
    }

    void WriteMap(IDictionary map)
    {
        text.Append('{');
        foreach (DictionaryEntry entry in map)
            WriteEntry(Convert.ToString(entry.Key, CultureInfo.InvariantCulture)!, entry.Value);
        Close('}');
    }

    void WriteList(IEnumerable items)
    {
        text.Append('[');
        foreach (var item in items)
        {
            Write(item);
            text.Append(',');
        }

        Close(']');
    }

    void WriteEntry(string key, object? value)
    {
        Quote(key);
        text.Append(':');
        Write(value);
        text.Append(',');
    }

    void Close(char bracket)
    {
        if (text[^1] == ',')
            text.Length--;
        text.Append(bracket);
    }

    object? Unset(Type type)
    {
        if (type == typeof(string))
            return "";
        if (!RecordShape.IsRecord(type))
            return RecordReader.Empty(type);
        return type.IsAbstract || open.Contains(type) ? null : RecordShape.Of(type).Blank();
    }

    void Quote(string words)
    {
        text.Append('"');
        foreach (var rune in words.EnumerateRunes())
        {
            _ = rune.Value switch
            {
                '"' => text.Append("\\\""),
                '\\' => text.Append("\\\\"),
                '\n' => text.Append("\\n"),
                '\r' => text.Append("\\r"),
                '\t' => text.Append("\\t"),
                < ' ' => text.Append(CultureInfo.InvariantCulture, $"\\u{rune.Value:x4}"),
                _ => rune.IsBmp ? text.Append((char)rune.Value) : text.Append(rune.ToString()),
            };
        }

        text.Append('"');
    }
}
