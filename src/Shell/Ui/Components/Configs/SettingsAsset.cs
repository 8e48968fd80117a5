using System.Text.Json;
using System.Text.Json.Serialization;

namespace Zivazo;

/// <summary>
/// What designers tune stands in assets/settings, one file for each kind, named after its class. Materials, pictures and
/// eases are given by name.
/// </summary>
public static class SettingsAsset
{
    static readonly JsonSerializerOptions Options = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        IncludeFields = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters =
        {
            new JsonStringEnumConverter(),
            new ByName<Material>(static name => Material.Find(name) ?? throw new JsonException($"There is no material '{name}'.")),
            new ByName<Sprite>(Sprites.Get),
            new ByName<AnimationCurve>(static name => AnimationCurve.Of(Enum.Parse<Ease>(name))),
        },
    };

    public static T Load<T>() => JsonSerializer.Deserialize<T>(
        File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "assets", "settings", typeof(T).Name + ".json")), Options)!;

    sealed class ByName<T>(Func<string, T> find) : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => find(reader.GetString()!);

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            throw new NotSupportedException("Settings are written by hand.");
    }
}
