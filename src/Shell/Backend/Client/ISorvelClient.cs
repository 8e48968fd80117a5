using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>
/// The backend as the features see it. A call fails with an <see cref="RpcException"/> when the server won't carry it out,
/// and with a <see cref="ServerUnreachableException"/> when no try is answered; a feature's refusal is an answer.
/// </summary>
public partial interface ISorvelClient
{
    /// <summary>Nothing before the first login, and while it is refreshed.</summary>
    Session? CurrentSession { get; }

    bool IsLive { get; }

    /// <inheritdoc cref="ISorvelClientV2.SessionChanged"/>
    event Action<Session>? SessionChanged;

    /// <summary>With the call's name.</summary>
    event Action<string>? BeforeRpc;

    /// <summary>With the call's name, whether it was answered or has failed.</summary>
    event Action<string>? AfterRpc;

    /// <inheritdoc cref="ISorvelClientV2.RestoreSession"/>
    Task<bool> RestoreSession();

    /// <summary>Complete at once, and always with the same socket.</summary>
    Task<ISorvelSocket> NewSocket();

    Task<RpcAnswer> RpcAsync(string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default);

    Task<RpcAnswer> RpcAsync(string id, RetryConfiguration? retry = null, CancellationToken cancellation = default);

    /// <summary>With a key in the place of the login.</summary>
    Task<RpcAnswer> RpcAsync(
        string httpKey, string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default);

    /// <summary>For another login than the current one.</summary>
    Task<RpcAnswer> RpcAsync(
        Session session, string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default);

    Task<TResponse> RpcAsync<TRequest, TResponse>(
        string id, TRequest payload, RetryConfiguration? retry = null, CancellationToken cancellation = default);

    Task<TResponse> RpcAsync<TResponse>(string id, RetryConfiguration? retry = null, CancellationToken cancellation = default);

    Task<TResponse> RpcAsync<TResponse>(
        string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default);

    /// <summary>What is left out stays as it is.</summary>
    Task UpdateAccountAsync(
        string? username = null, string? displayName = null, string? avatarUrl = null,
        string? langTag = null, string? location = null, string? timezone = null);

    /// <summary>With its linked identities and its devices.</summary>
    Task<AccountInfo> GetAccountAsync(Session session);
}
