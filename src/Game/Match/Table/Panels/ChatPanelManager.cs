using Zivazo.ChatPacks;

namespace ZivazoV2;

/// <summary>The quick chat: a few emoji to send, and those of the others in their balloons.</summary>
public sealed class ChatPanelManager : TablePopup
{
    public void Setup(Action<ChatElement> send, int delaySeconds) { }

    public void SetEnabled(bool isEnabled, string? disabledMessageKey) { }

    public void Toggle() { }

    public void Open() { }

    public void Receive(PlayerID player, int elementId) { }
}
