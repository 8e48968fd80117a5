namespace Harbinet.App;

/// <summary>The start-up step that signs in as last time, or with the device; a player is made only when nobody is found.</summary>
public sealed class BackendAuthenticator : AppLoadingOperation
{
    public override void Run() => SignIn().Forget();

    async Task SignIn()
    {
        try
        {
            var login = await Authenticate(Services.Get<IAccountService>());
            Log.Info($"[BackendAuthenticator] Authenticated user: {login.User?.UserId}");
            if (string.IsNullOrEmpty(login.User?.UserId))
                await login.ConnectToNewUser(switchUser: true, remember: true);
            else
                login.SwitchToUser(remember: true);
            Log.Info($"[BackendAuthenticator] {login.Session}, social id: {login.SocialId}, IsRegistered: {login.IsRegistered}");
            Completed = true;
        }
        catch (Exception error)
        {
            // A restart in the middle ends the attempt, and nobody is left to be told.
            if (!IsDestroyed)
                FailLoading(error);
        }
    }

    async Task<IAuthenticationHandle> Authenticate(IAccountService accounts)
    {
        try
        {
            return await accounts.Authenticate(DefaultAuthenticationProvider.Name);
        }
        catch (OperationCanceledException cancelled) when (!IsDestroyed)
        {
            Log.Info($"[BackendAuthenticator] The last login was abandoned ({cancelled.Message}); the device signs in instead.");
            return await accounts.Authenticate(DeviceAuthenticationProvider.Name);
        }
    }
}
