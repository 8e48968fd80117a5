using Zivazo;

namespace Harbinet.Emoji;

/// <summary>The emoji that a player owns.</summary>
public sealed class EmojiCollection(EmojiData[] emoji)
{
    /// <summary>How many are chosen for matches.</summary>
    public const int Slots = 8;

    public string _id = "";
    public EmojiData[] emoji = emoji;
    public int matchSlots = Slots;

    public EmojiCollection() : this([]) { }

    /// <summary>What every player begins with: the free emoji, in the catalogue's order.</summary>
    public static EmojiCollection Default(IEnumerable<Serialization_EmojiConfig> catalogue) =>
        new([.. catalogue.Where(static config => config.free).Select(static (config, position) => new EmojiData(config.Id, position))]);
}

/// <param name="position">Its place in the player's order; the first eight are those for matches.</param>
public sealed record EmojiData(string _id, int position)
{
    public string ID => _id;
    public bool Active => position < EmojiCollection.Slots;
}

public sealed class GetEmojiRequest
{
    public const string Call = "Emoji_GetPlayerEmoji";
}

public sealed class GetEmojiResponse
{
    public EmojiCollection? collection;
}

public sealed class UpdateEmojiCollectionRequest : BaseDataInput
{
    /// <summary>All that have moved since the game started, each with its latest position.</summary>
    public List<EmojiData> emojiCollection = [];

    public override string EventName => "Emoji_UpdatePlayerEmoji";
}

public sealed class UpdateEmojiCollectionResponse : BaseDataOutput
{
    public EmojiCollection? collection;
}
