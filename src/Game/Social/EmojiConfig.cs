namespace Zivazo;

/// <summary>An emoji of the catalogue.</summary>
[ConfigType("emoji")]
public sealed class Serialization_EmojiConfig : ConfigObject
{
    public string id = "";

    /// <summary>The emotion that it shows.</summary>
    public string type = "";

    public string pack = "";
}

public static class Serialization_EmojiConfigArrayExtension
{
    public static Serialization_EmojiConfig? FindById(this Serialization_EmojiConfig[] emoji, int id) =>
        Array.Find(emoji, entry => int.TryParse(entry.id, out var number) && number == id);
}
