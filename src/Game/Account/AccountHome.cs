using Harbinet.Home;

namespace Harbinet.Account;

/// <summary>What the home has to ask of its player.</summary>
sealed class AccountHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddCheck<GooglePlusMigrationAuthority>(CheckPlace.Home);
        home.AddCheck<ConnectWithSocialAuthority>(CheckPlace.Home);
        home.AddResident<AndroidNotificationPermissionRequest>();
    }
}
