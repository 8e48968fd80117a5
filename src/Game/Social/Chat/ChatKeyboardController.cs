using Harbinet.Engine;

namespace Harbinet.Social;

/// <summary>The input bar of a conversation.</summary>
public abstract class ChatKeyboardController : Component
{
    /// <summary>Sends the emoji as a message.</summary>
    public abstract void AddNewEmojiToText(string newEmojiID);

    public abstract void CloseEmojiPanel();
}
