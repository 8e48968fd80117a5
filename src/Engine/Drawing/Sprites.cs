namespace Harbinet.Engine;

/// <summary>The pictures in the folder assets/pictures, by their keys in its sprites.json.</summary>
public static class Sprites
{
    /// <summary>The picture of that key; the same object at every call. Throws for a key that isn't listed.</summary>
    public static Sprite Get(string key) => throw new NotImplementedException(key);

    public static Sprite? Find(string key) => throw new NotImplementedException(key);

    public static IReadOnlyCollection<string> Keys => throw new NotImplementedException();

    /// <summary>Draws pictures ahead on other threads; the scale is in real pixels for each of the pictures' own.</summary>
    public static Task Preload(IEnumerable<string> keys, float scale) => Task.CompletedTask;
}
