using Zivazo.ChatPacks;

namespace Harbinet.Emoji;

/// <summary>An animated emoji of the catalogue.</summary>
public sealed class NewEmojiChatElement : ChatElement
{
    /// <summary>Smaller numbers belonged to elements that no longer exist.</summary>
    public const int MIN_CHAT_ID = 200;

    NewEmojiChatElement(int id) : base(id) { }

    public static NewEmojiChatElement? Create(int id) => id < MIN_CHAT_ID ? null : new(id);

    public override void Accept(IChatElementVisitor visitor) => visitor.Visit(this);
}
