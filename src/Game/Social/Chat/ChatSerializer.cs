using System.Buffers.Binary;

namespace Zivazo.ChatPacks;

/// <summary>Writes an element as six bytes, little-endian: the version of the format, then the element's number.</summary>
public sealed class ChatSerializer
{
    public const short version = 2;

    public byte[] Serialize(ChatElement chat)
    {
        var bytes = new byte[sizeof(short) + sizeof(int)];
        BinaryPrimitives.WriteInt16LittleEndian(bytes, version);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(sizeof(short)), chat.Id);
        return bytes;
    }
}

/// <summary>Reads one kind of element; the readers are asked in the order of their priority.</summary>
public interface IChatDeserializer
{
    int Priority { get; }
    ChatElement? Deserialize(ZivazoChatMove message);
}
