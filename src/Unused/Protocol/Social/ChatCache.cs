using Harbinet.Protocol.Social;

namespace Harbinet.Sorvel.Chat;

/// <summary>A channel's messages, as a device may keep them.</summary>
public sealed class ChatCache
{
    public string channelId = "";
    public ChannelKind channelType;
    public List<ChatMessage> messages = [];
    public string lastMessageRead = "", lastMessageDownloaded = "";
}
