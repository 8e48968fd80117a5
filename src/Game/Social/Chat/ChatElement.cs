using Harbinet.Emoji;

namespace Zivazo.ChatPacks;

/// <summary>Something short that players send each other at the table, known to every client by its number.</summary>
public abstract class ChatElement(int id)
{
    public int id { get; } = id;
    public int Id => id;

    public abstract void Accept(IChatElementVisitor visitor);

    public override string ToString() => $"[{GetType().Name} {id}]";
}

public interface IChatElementVisitor
{
    void Visit(NewEmojiChatElement chat);
}
