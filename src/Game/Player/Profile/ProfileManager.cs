using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Players;

/// <summary>A screen below the profile: the top bar has the way back and the counters.</summary>
public class ProfilePanelController : PanelSceneController
{
    public ProfilePanelController()
    {
        visibilityP = visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        enableNavigationFromBar = true;
    }
}

/// <summary>Fills the player's own profile.</summary>
public sealed class ProfileManager : ProfilePanelController
{
    public UserInfoPanel2 userInfoPanel = null!;
    public UserMigrationPanel userMigrationPanel = null!;
    public UserSocialPanel userSocialPanel = null!;
    public BaseProfileTab[] profileTabs = [];

    protected override void OnEnable()
    {
        base.OnEnable();
        if (ServiceLocator.RuzuraDeze is not { } user)
            return;
        userInfoPanel.Fill(user);
        userMigrationPanel.ShowMigrationPlayers().Forget();
        userSocialPanel.Fill(user);
        foreach (var tab in profileTabs)
            tab.UserToDisplay = user;
    }

    /// <summary>The popup that has closed may have changed the name or the portrait.</summary>
    protected override void OnActiveSceneChanged(Scene? oldScene, Scene newScene)
    {
        base.OnActiveSceneChanged(oldScene, newScene);
        if (!IsDestroyed && newScene == SceneObject.Scene && ServiceLocator.RuzuraDeze is { } user)
            userInfoPanel.Fill(user);
    }
}
