namespace Harbinet.Engine;

/// <summary>Pictures that one text has for itself. They come before the <see cref="TextSprites"/> of the same name or number.</summary>
public interface ITextSpriteSheet
{
    Sprite? GetSprite(string? name);
}

/// <summary>The pictures that texts can show between their letters: &lt;sprite name="…"&gt; and &lt;sprite=number&gt;.</summary>
public static class TextSprites
{
    static readonly Dictionary<string, Sprite> Named = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The name may be a number; a second registration replaces the first.</summary>
    public static void Register(string name, Sprite sprite) => Named[name] = sprite;

    /// <summary>A registered picture, else the one with that key among the assets.</summary>
    public static Sprite? Find(string name) => Named.GetValueOrDefault(name).OrNull() ?? Sprites.Find(name);
}
