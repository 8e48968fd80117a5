using Harbinet.Foundation.Async;

namespace Harbinet.Account;

/// <summary>Signs in with an account code, which whoever runs the server has given the player.</summary>
public sealed class HarbinetIDSocialNetworkController : BaseSocialNetworkController
{
    public const string Provider = "HarbinetId";

    public override SocialNetwork SocialNetwork => SocialNetwork.HarbinetID;

    public override string ProviderId => Provider;

    public override Promise Init() => Promise.Fulfilled();

    public override Promise<BaseSocialUser?> Login() => Promise<BaseSocialUser?>.Fulfilled(User);

    public override Promise Logout() => Promise.Fulfilled();

    public override Promise<List<string>> GetFriends() => Promise<List<string>>.Fulfilled([]);

    public override Promise<string?> GetUserPicUrl(string? userId) => Promise<string?>.Fulfilled(null);

    /// <param name="args">The code.</param>
    public override void SetArgs(string[]? args)
    {
        base.SetArgs(args);
        AccessToken = args is [{ } code, ..]
            ? code.ToUpperInvariant()
            : throw new ArgumentException("Signing in with a code needs the code.", nameof(args));
        User = new() { userId = AccessToken };
    }
}
