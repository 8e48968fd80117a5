using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>The login and the calls to one server. Everything is asked, answered and raised on the main thread.</summary>
public interface ISorvelClientV2 : IDisposable
{
    /// <summary>Pending until there is a login, and while it is refreshed.</summary>
    Task<Session> CurrentSession { get; }

    bool IsLive { get; }

    /// <summary>What the server has said last of why it can't work, such as a full disk. It may have got over that.</summary>
    RpcException? Trouble { get; }

    /// <summary>The one socket. It opens a frame after the first login, and again whenever it is lost.</summary>
    ISorvelSocketV2 Socket { get; }

    /// <summary>After another login was stored: at a sign-in, a refresh or a change of player.</summary>
    event Action<Session>? SessionChanged;

    /// <summary>The server has disowned the current login, which stays without a connection until somebody signs in anew.</summary>
    event Action? LoginRefused;

    /// <summary>
    /// A login for the identity, which does not become the current one. Nothing when nobody has it and none is to be made.
    /// </summary>
    Task<Session?> SignIn(Identity identity, bool create);

    /// <summary>Calls that were made for another player fail.</summary>
    void SetSession(Session session);

    /// <summary>Takes up the login of the last run; false where there is none.</summary>
    /// <exception cref="InvalidOperationException">It is too old to be refreshed.</exception>
    Task<bool> RestoreSession();

    /// <summary>
    /// A call of the current player. It goes through the socket, behind all earlier ones, and waits for it within its retry rule.
    /// </summary>
    Task<RpcAnswer> Call(string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default);

    /// <summary>A call with a login of its own, or with none.</summary>
    Task<RpcAnswer> CallAs(
        Session? login, string id, string payload, string? httpKey = null, RetryConfiguration? retry = null,
        CancellationToken cancellation = default);
}
