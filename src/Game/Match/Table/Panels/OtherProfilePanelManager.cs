using Harbinet.Engine;
using Zivazo;

namespace ZivazoV2;

/// <summary>Another player's profile, with the buttons to befriend, mute and report.</summary>
public sealed class OtherProfilePanelManager : TablePopup
{
    public void Show(
        Texture? picture, string name, bool isFriend, bool isRequestPending, bool isMuted,
        Action addFriend, Action removeFriend, Action report, Action mute, Action unmute, RuzuraDeze profile) { }

    public void SetButtons(bool isFriend, bool isRequestPending, bool isMuted) { }

    public void OnExitPressed() { }
}
