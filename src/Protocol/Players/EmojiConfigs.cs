namespace Zivazo;

/// <summary>An emoji of the catalogue.</summary>
[ConfigType("emoji")]
public sealed class Serialization_EmojiConfig : ConfigObject
{
    /// <summary>The emotion that it shows.</summary>
    public string type = "";

    /// <summary>At the table it travels as this number alone, which must be 200 or more.</summary>
    public int _id;

    public string pack = "";

    /// <summary>Every player owns it.</summary>
    public bool free;

    public bool isPurchasable;

    /// <summary>The id under which the store sells it.</summary>
    public string purchasable = "";

    public string Id => $"{pack}_{_id}";
}

public static class Serialization_EmojiConfigArrayExtension
{
    /// <summary>Followed by a pack's name, the short code of a good that holds the whole pack.</summary>
    public const string emojiPackShortCodeStart = "emoji_pack_";

    /// <summary>The first with that number, whatever its pack.</summary>
    public static Serialization_EmojiConfig? FindById(this Serialization_EmojiConfig[] emoji, int id) =>
        Array.Find(emoji, entry => entry._id == id);

    public static Serialization_EmojiConfig[] FindByPack(this Serialization_EmojiConfig[] emoji, string pack) =>
        Array.FindAll(emoji, entry => entry.pack == pack);

    public static Serialization_EmojiConfig[]? FindByVGShortCode(this Serialization_EmojiConfig[] emoji, string shortCode) =>
        shortCode.StartsWith(emojiPackShortCodeStart, StringComparison.Ordinal)
            ? emoji.FindByPack(shortCode[emojiPackShortCodeStart.Length..])
            : null;
}
