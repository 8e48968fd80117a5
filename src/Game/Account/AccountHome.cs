using Harbinet.Home;

namespace Harbinet.Account;

/// <summary>The popups about the account that are due at the home.</summary>
sealed class AccountHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddCheck<GooglePlusMigrationAuthority>(CheckPlace.Home);
        home.AddCheck<ConnectWithSocialAuthority>(CheckPlace.Home);
    }
}
