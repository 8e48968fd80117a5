using Harbinet.Players;

namespace ZivazoV2;

/// <summary>Another player's profile over the table, while the match goes on.</summary>
public sealed class OtherProfilePanelManager : TablePopup
{
    ProfileFillerV3? content;

    /// <param name="picture">The one that the seat shows.</param>
    public void Show(Texture? picture, string name, RuzuraDeze profile)
    {
        // A computer player's profile is made up, and has no name of its own.
        if (profile.IsGuest)
            profile.Username = name;
        Open("profile", static () => OtherProfileView.Shape,
            OtherProfileView.Build(built => (content = built).otherProfileGameManager = this), OnExitPressed);
        content!.Fill(profile);
        if (picture.IsPresent())
            content.profileFiller.SetUserPicTexture(picture);
    }

    public void RefreshButtons()
    {
        if (IsOpen)
            content!.SetButtons();
    }

    public void OnExitPressed() => Close();
}
