namespace Harbinet.Account;

/// <summary>What a button for a login does: it connects a guest, and offers the linked player to sign out.</summary>
public sealed class SocialButtonsController : Component
{
    public void FacebookButtonClicked() => SocialButtonClicked(SocialNetwork.Facebook);

    public void SocialButtonClicked(SocialNetwork social)
    {
        if (ServiceLocator.RuzuraDeze is not { } player)
            Log.Error("CurrentUser is Null. Are you in game? (loaded directly)");
        else if (player.SocialNetwork is not { } linked)
            ServiceLocator.SocialManager.Login(social);
        else if (linked == social)
            ServiceLocator.NavigationSystem.NavigateImmediate(
                UserLogoutPopupUI.SceneName, new ChangeUserPopupContext(ChangeUserPopupType.Logout, social));
    }
}
