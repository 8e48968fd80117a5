namespace Harbinet.Emoji;

/// <summary>An emoji as the screens show it.</summary>
/// <param name="emojiSprite">The view at rest.</param>
/// <param name="emojiTemplate">The view in motion.</param>
public sealed record Emoji(
    int NumberId, string pack, bool owned, Sprite? backgroundSprite, EmojiTemplate emojiSprite, EmojiTemplate emojiTemplate)
{
    /// <summary>The position of all that the player doesn't own.</summary>
    public const int NotOwned = 999;

    public int position { get; set; } = NotOwned;

    public string Id => $"{pack}_{NumberId}";

    /// <summary>The player has chosen it for matches.</summary>
    public bool Active => position < EmojiCollection.Slots;
}
