using Harbinet.Foundation.Async;

namespace Harbinet.Account;

/// <summary>One kind of login as the screens and the <see cref="SocialNetworkManager"/> know it.</summary>
public interface ISocialNetworkController
{
    Promise Init();

    SocialNetwork SocialNetwork { get; }

    /// <summary>What stands for the signed-in user: a token or an id, as the network has it.</summary>
    string? AccessToken { get; }

    BaseSocialUser? User { get; }

    /// <summary>On this device; the game's server hears nothing of it.</summary>
    Promise<BaseSocialUser?> Login();

    Promise Logout();

    Promise<List<string>> GetFriends();

    /// <summary>The address of a user's picture; empty or null when there is none.</summary>
    Promise<string?> GetUserPicUrl(string? userId);

    IAuthenticationProvider? AuthenticationProvider { get; }

    void SetArgs(string[]? args);

    /// <summary>Signs in to the game's server.</summary>
    Task<IAuthenticationHandle> Authenticate();
}

/// <summary>A user as a network shows them.</summary>
public class BaseSocialUser
{
    public string? userId;
    public string? userName;
    public string? userPicUrl;
}

/// <summary>A network could not be made ready.</summary>
public sealed class SocialInitException(string? message) : Exception(message);

public sealed class SocialLoginException(string? message) : Exception(message);

public sealed class SocialOperationException(string operation, string? message) : Exception(message)
{
    public string Operation { get; set; } = operation;
}
