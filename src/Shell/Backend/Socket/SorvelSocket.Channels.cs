using Harbinet.Protocol.Social;

namespace Harbinet.Backend;

public partial interface ISorvelSocket
{
    /// <summary>The messages of every channel that the player may read, joined or not; the player's own too.</summary>
    event Action<ChannelMessage>? ReceivedChannelMessage;

    /// <param name="target">A friend's id, a club's id, or the name of a room.</param>
    Task<Channel> JoinChatAsync(string target, ChannelKind kind, bool persistence, bool hidden);

    Task LeaveChatAsync(Channel channel);
}

public sealed partial class SorvelSocketAdapter
{
    /// <summary>A channel stays the same for good, and the server asks for the right to it each time that it is used.</summary>
    readonly Dictionary<(ChannelKind, string), Channel> joined = [];

    Action<ChannelMessage>? channelListeners;

    public event Action<ChannelMessage>? ReceivedChannelMessage
    {
        add
        {
            if (channelListeners is null)
                AddListener<ChannelMessage>(ChannelOps.Message, TellOfMessage);
            channelListeners += value;
        }
        remove
        {
            channelListeners -= value;
            if (channelListeners is null)
                RemoveListener<ChannelMessage>(ChannelOps.Message, TellOfMessage);
        }
    }

    public async Task<Channel> JoinChatAsync(string target, ChannelKind kind, bool persistence, bool hidden) =>
        joined.TryGetValue((kind, target), out var known)
            ? known
            : joined[(kind, target)] =
                (await this.RpcAsync(ChannelOps.Join, new JoinChatRequest(target, kind, persistence, hidden))).Read<Channel>();

    public async Task LeaveChatAsync(Channel channel)
    {
        foreach (var key in joined.Keys.Where(key => joined[key].id == channel.id).ToArray())
            joined.Remove(key);
        await this.RpcAsync(ChannelOps.Leave, (object)channel);
    }

    void TellOfMessage(ChannelMessage message) => channelListeners?.Invoke(message);
}
