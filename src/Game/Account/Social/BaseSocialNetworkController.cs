using Harbinet.Foundation.Async;

namespace Harbinet.Account;

public abstract class BaseSocialNetworkController : ISocialNetworkController
{
    protected string[]? _args;

    public abstract SocialNetwork SocialNetwork { get; }

    public virtual string? AccessToken { get; set; }

    public virtual BaseSocialUser? User { get; set; }

    /// <summary>The account type of the backend's provider.</summary>
    public abstract string ProviderId { get; }

    public IAuthenticationProvider? AuthenticationProvider
    {
        get
        {
            Log.Info("[SocialNetwork] Reading auth provider for " + ProviderId);
            return (Services.GetIfRegistered<IAccountService>() ?? throw new InvalidOperationException("Account Service not registered"))
                .GetProvider(ProviderId);
        }
    }

    public abstract Promise Init();

    public abstract Promise<BaseSocialUser?> Login();

    public abstract Promise Logout();

    public abstract Promise<List<string>> GetFriends();

    public abstract Promise<string?> GetUserPicUrl(string? userId);

    public virtual void SetArgs(string[]? args) => _args = args;

    public Task<IAuthenticationHandle> Authenticate()
    {
        var provider = AuthenticationProvider ?? throw new SocialLoginException($"{ProviderId} can't be signed in with here.");
        // The arguments stay out of the log: one of them may be an account code.
        Log.Info($"[SocialNetwork] Authenticating with {provider.GetType().Name}, {_args?.Length ?? 0} arguments");
        return provider.Authenticate(_args ?? []);
    }
}
