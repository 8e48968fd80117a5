namespace Zivazo;

/// <summary>Icons that texts show by name or by their place in the sheet.</summary>
public sealed class TextSpriteSheet(params (string Name, string Picture)[] entries) : ITextSpriteSheet
{
    /// <summary>In the order of their places.</summary>
    public IReadOnlyList<string> Names { get; } = [.. entries.Select(entry => entry.Name)];

    /// <param name="name">A number means that place.</param>
    public Sprite? GetSprite(string? name)
    {
        var (_, picture) = int.TryParse(name, out var place)
            ? entries.ElementAtOrDefault(place)
            : Array.Find(entries, entry => entry.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        return picture is null ? null : Sprites.Get(picture);
    }

    /// <summary>Makes this the sheet whose places &lt;sprite=n&gt; means, and its names known to every text.</summary>
    public void Register()
    {
        foreach (var (place, (name, picture)) in entries.Index())
        {
            TextSprites.Register(name, Sprites.Get(picture));
            TextSprites.Register($"{place}", Sprites.Get(picture));
        }
    }
}
