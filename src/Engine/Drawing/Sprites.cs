using System.Numerics;
using System.Text.Json;

namespace Harbinet.Engine;

/// <summary>The pictures in the folder assets/pictures, by their keys in its sprites.json.</summary>
public static class Sprites
{
    static SpriteFolder? own;

    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "assets", "pictures");

    public static IReadOnlyCollection<string> Keys => Own.Keys;

    static SpriteFolder Own => own ??= new(Folder);

    /// <summary>The picture of that key; the same object at every call. Throws for a key that isn't listed.</summary>
    public static Sprite Get(string key) => Find(key)
        ?? throw new KeyNotFoundException($"There is no picture '{key}' in {Path.Combine(Folder, SpriteFolder.ListName)}.");

    public static Sprite? Find(string key) => Own.Find(key);

    /// <summary>For pictures that will be shown soon: their files are read in the background meanwhile.</summary>
    public static void ReadAhead(IEnumerable<string> keys)
    {
        foreach (var key in keys)
            ((DrawnTexture)Get(key).Texture).ReadAhead();
    }

    /// <summary>For a picture that may be shown soon: it is drawn in the background while there is nothing else to draw.</summary>
    /// <param name="scale">Real pixels for each of its own. A guess will do: shown at another size, it is sharpened afterwards.</param>
    public static void DrawAhead(string key, float scale)
    {
        var texture = (DrawnTexture)Get(key).Texture;
        PictureWork.AddForeseen(texture, Pixels(texture.Width), Pixels(texture.Height));
        World.NeedsDrawing();

        int Pixels(int own) => Math.Max(1, (int)MathF.Round(own * scale));
    }
}

/// <summary>A folder of SVG pictures with the list that tells their sizes, pivots and borders.</summary>
public sealed class SpriteFolder(string folder)
{
    public const string ListName = "sprites.json";

    sealed record Entry(float Width, float Height, float[]? Pivot, float[]? Border, float[]? Pad);

    static readonly JsonSerializerOptions Options = new() { PropertyNameCaseInsensitive = true };

    readonly Dictionary<string, Sprite> made = [];

    readonly Dictionary<string, Entry> entries =
        JsonSerializer.Deserialize<Dictionary<string, Entry>>(File.ReadAllBytes(Path.Combine(folder, ListName)), Options)!;

    public IReadOnlyCollection<string> Keys => entries.Keys;

    public Sprite? Find(string key)
    {
        if (made.TryGetValue(key, out var sprite) && sprite.IsPresent())
            return sprite;
        return entries.TryGetValue(key, out var entry) ? made[key] = Make(key, entry) : null;
    }

    /// <summary>Destroys the pictures that were handed out.</summary>
    public void Unload()
    {
        foreach (var sprite in made.Values)
        {
            EngineObject.Destroy(sprite.Texture);
            EngineObject.Destroy(sprite);
        }

        made.Clear();
    }

    Sprite Make(string key, Entry entry)
    {
        var (path, isStrangers) = (Path.Combine(folder, key + ".svg"), folder != Sprites.Folder);
        var texture = new DrawnTexture(path, (int)entry.Width, (int)entry.Height)
        {
            Name = key,
            IsStrangers = isStrangers,
            HoldsPhotograph = isStrangers && EmbeddedPhotographs.MayBeIn(path),
        };
        // The list counts pivots from the top.
        var pivot = entry.Pivot is [var x, var y] ? new Vector2(x, 1 - y) : new Vector2(0.5f);
        return new Sprite(texture, pivot: pivot, border: Edges(entry.Border)) { Pad = Edges(entry.Pad) };
    }

    static Vector4 Edges(float[]? values) =>
        values is [var left, var bottom, var right, var top] ? new Vector4(left, bottom, right, top) : default;
}
