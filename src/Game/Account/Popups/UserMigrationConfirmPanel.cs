using Harbinet.Economy;

namespace Harbinet.Account;

/// <summary>What <see cref="UserMigrationConfirmPanel"/> shows.</summary>
public sealed class MigrationConfirmRequestEventArgs : EventArgs
{
    public SocialNetworkManager manager = null!;
    public BaseSocialUser? user;
    public SocialNetwork socialNetwork;
}

/// <summary>Asks a player who came back with an account code to make a login. All balances stay as they are.</summary>
public sealed class UserMigrationConfirmPanel : Component
{
    public Image socialNetworkIcon = null!;
    public CurrencyPanel oldUserCoins = null!, newUserCoins = null!, oldUserTokens = null!, newUserTokens = null!;

    public void Fill(MigrationConfirmRequestEventArgs data)
    {
        var player = ServiceLocator.UserManager!.CurrentUser!;
        socialNetworkIcon.Sprite = data.socialNetwork switch
        {
            SocialNetwork.Facebook or SocialNetwork.FacebookLimited => ServiceLocator.Graphics.facebookIcon,
            SocialNetwork.GooglePlus => ServiceLocator.Graphics.googleIcon,
            _ => socialNetworkIcon.Sprite,
        };
        oldUserCoins.Currency = newUserCoins.Currency = new(CurrencyType.Coins, player.Coins);
        oldUserTokens.Currency = newUserTokens.Currency = new(CurrencyType.Tokens, player.Tokens);
    }

    public void Answer(bool value)
    {
        var manager = ServiceLocator.SocialManager;
        var isPending = manager.LoginHandle is not null;
        manager.MigrationConfirmResponse(value);
        ServiceLocator.NavigationSystem.NavigateBackImmediate();
        if (!value || isPending)
            return;
        // This player has none yet, though somebody else on this device may have had one.
        ServiceLocator.LoginService.ExpectsLogin = false;
        manager.Login(SocialNetwork.Facebook);
    }
}
