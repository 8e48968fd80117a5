using System.Buffers.Binary;
using Zivazo.ChatPacks;

namespace Harbinet.Emoji;

public sealed class EmojiDeserializer : IChatDeserializer
{
    public int Priority => 1;

    public ChatElement? Deserialize(ZivazoChatMove message) =>
        message.Binary is { Length: >= sizeof(short) + sizeof(int) } bytes
            ? NewEmojiChatElement.Create(BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(sizeof(short))))
            : null;
}
