namespace Harbinet.Backend;

/// <summary>The ways to sign in, by their account types: "Default", "Device", and those of the social networks.</summary>
public interface IAccountService
{
    /// <summary>Finds out whose the login is; the current player stays until the handle is told otherwise.</summary>
    Task<IAuthenticationHandle> Authenticate(string accountType, params string[]? parameters);

    IAuthenticationProvider? GetProvider(string accountType);

    bool IsAvailable(string accountType);

    /// <summary>The provider forgets its login.</summary>
    Task ResetAuthentication(string accountType);
}

public interface IAuthenticationProvider
{
    string AccountType { get; }

    /// <summary>Whether a player who links such a login gives up the device's own.</summary>
    bool MustDisconnectDevice { get; }

    /// <summary>Links the login with the given token to a session's player.</summary>
    Func<Session, string, RetryConfiguration?, CancellationToken, Task> LinkAuthenticationFunction { get; }

    /// <summary>A login that the player abandons ends as a cancellation.</summary>
    Task<IAuthenticationHandle> Authenticate(params string[] parameters);

    /// <summary>The same login once more, without a question. Nothing where it leads to nobody any more.</summary>
    async Task<Session?> Renew(params string[] parameters) => (await Authenticate(parameters)).Session;

    Task ResetAuthentication() => Task.CompletedTask;
}

/// <summary>One login, which may or may not belong to a player yet. What is remembered, "Default" repeats at the next start.</summary>
public interface IAuthenticationHandle
{
    IAuthenticationProvider Provider { get; }

    bool IsRegistered { get; }

    AuthenticationUser? User { get; }

    Session? Session { get; }

    string SocialId { get; }

    string Token { get; }

    string AuthCode { get; }

    /// <summary>Its player is the current one at once.</summary>
    void SwitchToUser(bool remember);

    Task ConnectToCurrentUser(bool remember);

    Task ConnectToUser(Session session);

    Task ConnectToNewUser(bool switchUser, bool remember);

    Task DisconnectFromUser();
}

public sealed record AuthenticationUser(string UserId, string Username, string AuthToken)
{
    /// <summary>Never shows the token.</summary>
    public override string ToString() => $"{Username} ({UserId})";
}

/// <summary>What it takes to repeat a login.</summary>
public sealed record SerializedAuthenticationData(string accountType, string[] accountArgs);
