using Harbinet.Account;

namespace Harbinet.Players;

/// <summary>Gives the account a login, or lets the player sign out.</summary>
public sealed class UserSocialPanel : Component
{
    public string facebookDisconnectKey = "disconnect";
    public string facebookConnect = "social_facebook";

    TextLabel fbText = null!;
    RuzuraDeze? _currentUser;

    public Element Build() =>
        TealButton("", FacebookButtonClicked, size: 34).Fill().Named("connect").Out<TextLabel>(label => fbText = label);

    public void Fill(RuzuraDeze user)
    {
        _currentUser = user;
        EnableSocialButtons();
    }

    public void EnableSocialButtons()
    {
        var network = _currentUser?.SocialNetwork;
        var isLinked = network is SocialNetwork.Facebook or SocialNetwork.FacebookLimited;
        SceneObject.SetActive(isLinked || network is null);
        fbText.Text = (isLinked ? facebookDisconnectKey : facebookConnect).GetLocalization();
    }

    public void FacebookButtonClicked() => SocialButtonClicked(SocialNetwork.Facebook);

    public void SocialButtonClicked(SocialNetwork network)
    {
        Log.Info($"SocialButton clicked: {network}");
        if (_currentUser?.SocialNetwork is null)
            ServiceLocator.SocialManager.Login(network);
        else
            ServiceLocator.NavigationSystem.NavigateImmediate(
                UserLogoutPopupUI.SceneName, new ChangeUserPopupContext(ChangeUserPopupType.Logout, network));
    }
}

/// <summary>Leads to the other accounts of this device, if there are any.</summary>
public sealed class UserMigrationPanel : Component
{
    DevicePlayer[] playerDevices = [];

    static IMigrationUX? Migration => Services.GetIfRegistered<IMigrationUX>();

    public Element Build() => RoundButton("cream", "glyphs/friends", OnMigrationProfilesClicked, 84).Named("accounts");

    public async Task ShowMigrationPlayers()
    {
        if (Migration is not { } migration)
            return;
        playerDevices = await migration.GetDeviceMigrationData();
        if (this.IsPresent())
            SceneObject.SetActive(playerDevices.Length > 0);
    }

    public void OnMigrationProfilesClicked()
    {
        Migration?.InstantiatePopup(Transform.Root);
        Migration?.OpenDeviceMigrationWindow(playerDevices);
    }
}
