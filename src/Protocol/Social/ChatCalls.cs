using Harbinet.Chat;
using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Social;

public sealed class Chat_DeleteChatDataInput(string friendId) : BaseDataInput
{
    [Stored("friendId")] public string FriendId { get; set; } = friendId;

    public override string EventName => "Chat_DeletePlayerChat";
}

public sealed class Chat_DeleteChatDataOutput : BaseDataOutput
{
    [Stored("deletedChat")] public PlayerChat? DeletedChat { get; set; }
}
