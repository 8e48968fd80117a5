using System.Text.Json;

namespace Harbinet.Foundation;

/// <summary>Objects as JSON text and back, by their public fields and properties.</summary>
public static class JsonText
{
    static readonly JsonSerializerOptions Options = new() { IncludeFields = true, Converters = { new PlainValueConverter() } };

    public static string ToJson<T>(T value) => JsonSerializer.Serialize(value, Options);

    public static T? FromJson<T>(string json) => JsonSerializer.Deserialize<T>(json, Options);

    public static object? FromJson(string json, Type type) => JsonSerializer.Deserialize(json, type, Options);
}
