using System.Numerics;
using System.Text.Json;

namespace Harbinet.Engine;

/// <summary>The pictures in the folder assets/pictures, by their keys in its sprites.json.</summary>
public static class Sprites
{
    sealed record Entry(float Width, float Height, float[]? Pivot, float[]? Border, float[]? Pad);

    static readonly JsonSerializerOptions Options = new() { PropertyNameCaseInsensitive = true };
    static readonly Dictionary<string, Sprite> Made = [];
    static Dictionary<string, Entry>? entries;

    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "assets", "pictures");

    public static IReadOnlyCollection<string> Keys => Entries.Keys;

    static Dictionary<string, Entry> Entries => entries ??=
        JsonSerializer.Deserialize<Dictionary<string, Entry>>(File.ReadAllBytes(Path.Combine(Folder, "sprites.json")), Options)!;

    /// <summary>The picture of that key; the same object at every call. Throws for a key that isn't listed.</summary>
    public static Sprite Get(string key) => Find(key)
        ?? throw new KeyNotFoundException($"There is no picture '{key}' in {Path.Combine(Folder, "sprites.json")}.");

    public static Sprite? Find(string key)
    {
        if (Made.TryGetValue(key, out var sprite) && sprite.IsPresent())
            return sprite;
        return Entries.TryGetValue(key, out var entry) ? Made[key] = Make(key, entry) : null;
    }

    static Sprite Make(string key, Entry entry)
    {
        var texture = new DrawnTexture(Path.Combine(Folder, key + ".svg"), (int)entry.Width, (int)entry.Height) { Name = key };
        // The list counts pivots from the top.
        var pivot = entry.Pivot is [var x, var y] ? new Vector2(x, 1 - y) : new Vector2(0.5f);
        return new Sprite(texture, pivot: pivot, border: Edges(entry.Border)) { Pad = Edges(entry.Pad) };
    }

    static Vector4 Edges(float[]? values) => values is [var left, var bottom, var right, var top] ? new Vector4(left, bottom, right, top) : default;
}
