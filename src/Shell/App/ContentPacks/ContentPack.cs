using Harbinet.Foundation;

namespace Harbinet.App;

/// <summary>A failure of a content pack that the game itself has noticed.</summary>
public sealed class AssetBundleException(string message, Exception? cause = null) : Exception(message, cause)
{
    /// <summary>Another download of the same pack would end alike.</summary>
    public bool IsFinal { get; init; }
}

/// <summary>An opened pack: a folder of JSON assets, with the pictures and sounds that they name.</summary>
public sealed class ContentPack(string folder)
{
    readonly SpriteFolder? pictures = File.Exists(Path.Combine(folder, SpriteFolder.ListName)) ? new(folder) : null;

    /// <summary>Where the packs lie that ship with the game.</summary>
    public static string PackagedFolder { get; } = Path.Combine(AppContext.BaseDirectory, "assets", "packs");

    /// <summary>Null when the pack has no such asset.</summary>
    public T? LoadAsset<T>(string assetName) where T : BaseBundleConfig
    {
        if (Inside(folder, assetName + ".json") is not { } path || !File.Exists(path))
            return null;
        var asset = RecordJson.ReadNaming<T>(File.ReadAllText(path), Find, remark => Log.Warning($"[Asset Bundle] {assetName}: {remark}"));
        asset.Name = assetName;
        return asset;
    }

    public void Unload() => pictures?.Unload();

    /// <summary>The path of that name; null when it would lead out of the folder.</summary>
    public static string? Inside(string folder, string name)
    {
        var root = Path.GetFullPath(folder).TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar;
        return !name.Contains('\0') && Path.GetFullPath(name, root) is var path
            && path.Length > root.Length && path.StartsWith(root, StringComparison.Ordinal)
            ? path
            : null;
    }

    object? Find(Type type, string name)
    {
        if (type == typeof(Sprite))
            return Picture(name);
        if (type == typeof(Texture))
            return Picture(name)?.Texture;
        if (type == typeof(AudioClip))
            return Sound(folder, name) ?? Sound(Path.Combine(AppContext.BaseDirectory, "assets", "sounds"), name);
        if (type == typeof(Color))
            return Color.Hex(name);
        return type == typeof(SceneTemplate) ? SceneTemplate.Find(name) : null;
    }

    Sprite? Picture(string name) => (Inside(folder, name) is null ? null : pictures?.Find(name)) ?? Sprites.Find(name);

    static AudioClip? Sound(string folder, string name) =>
        Inside(folder, name + ".ogg") is { } path && File.Exists(path) ? AudioClip.FromFile(path) : null;
}
