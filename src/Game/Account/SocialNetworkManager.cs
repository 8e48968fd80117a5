using Harbinet.Foundation.Async;

namespace Zivazo;

/// <summary>The social networks that players have linked. None is connected yet, so every request is refused.</summary>
public class SocialNetworkManager
{
    /// <summary>Screens offer to connect only where this holds.</summary>
    public virtual bool CanLogIn => false;

    public virtual void Login(SocialNetwork network) => throw new NotSupportedException($"{network} is not connected.");

    /// <summary>Signs in as the device again.</summary>
    public virtual Task Logout() => Task.FromException(new NotSupportedException("No social network is connected."));

    /// <summary>The address of a user's picture.</summary>
    public virtual Promise<string> GetUserPicUrl(SocialNetwork network, string userId) =>
        Promise<string>.Rejected(new NotSupportedException($"{network} is not connected."));
}
