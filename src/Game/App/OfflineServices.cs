/*
 * Answers the user and multiplayer interfaces without a server. OfflineUserManager knows just the
 * user given to its constructor and calls back before its methods return, so no caller waits.
 * OfflineMultiplayer rejects whatever would need another player. OfflineStart creates both.
 */
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;

namespace Zivazo;

/// <summary>Knows the player of this device and nobody else. Every match may start, and none is paid for.</summary>
sealed class OfflineUserManager(RuzuraDeze user) : IUserManager
{
    public RuzuraDeze? CurrentUser => user;

    public void GetUserProfile(string userId, Action<RuzuraDeze>? callback, Action? errorCallback, bool useCache)
    {
        // Any other id goes to the error callback. There is no lookup, so useCache has no effect.
        if (userId == user.UserId)
            callback?.Invoke(user);
        else
            errorCallback?.Invoke();
    }

    /// <summary>
    /// Adding or removing a friend reports failure at once and changes nothing.
    /// </summary>
    public void AddFriend(string userId, Action? callback, Action? errorCallback) => errorCallback?.Invoke();

    public void RemoveFriend(string userId, Action? callback, Action? errorCallback) => errorCallback?.Invoke();

    public void StartMatch(
        RejoinData? rejoinData,
        StartMatch<RuzuraDeze> match,
        Action<StartMatchResponse>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback)
    {
        // Reports success without reading the match or the rejoin data, then runs finallyCallback,
        // the order a caller would expect of a real answer. The error callback is not used.
        callback?.Invoke(new(true, new(), null));
        finallyCallback?.Invoke();
    }

    public void EndMatch(
        ZivazoEndMatch match,
        GameTable? table,
        Action<CurrentMatchPrize?>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback)
    {
        // The null tells the caller that there is no prize; neither the match nor the table is
        // read.
        callback?.Invoke(null);
        finallyCallback?.Invoke();
    }
}

/// <summary>No connection, and so none that could be lost.</summary>
sealed class OfflineMultiplayer : IMultiplayer
{
    /// <summary>
    /// The empty accessors let callers subscribe and unsubscribe as usual, but no handler is stored
    /// because no challenge can arrive.
    /// </summary>
    public event EventHandler<Harbinet.Foundation.SingleEventArgs<ChallengeData>>? ChallengeReceived { add { } remove { } }

    public string? MyId => null;

    public IConnectionStatusManager ConnectionStatus { get; } = new ConnectionStatusManager();

    /// <summary>
    /// Each access makes a new promise that is already rejected, so callers land in their failure
    /// path with a MatchNotFoundException.
    /// </summary>
    static Promise<IGameSession> Nobody => Promise<IGameSession>.Rejected(new MatchNotFoundException("There is no server."));

    public Promise<IGameSession> RandomMatch(MatchArgs args, PromiseCancellationToken cancel, Action<Participant[]>? progress) => Nobody;

    public Promise<IGameSession> SendChallenge(
        MatchArgs args,
        IReadOnlyDictionary<int, string> players,
        IReadOnlyDictionary<string, object?>? customData,
        PromiseCancellationToken cancel,
        Action<ChallengeProgress>? progress) => Nobody;

    public Promise<IGameSession> AcceptChallenge(string challengeId, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) => Nobody;

    public Promise RefuseChallenge(string challengeId) => Nobody;

    public Promise<IGameSession> Rematch(IGameSession gameSession, PromiseCancellationToken cancel, Action<Participant[]>? progress) => Nobody;

    public Promise<IGameSession> Rejoin(string matchId) => Nobody;

    /// <summary>
    /// Unlike the other calls this one succeeds, also for a null session: there is nothing to
    /// leave, and the way out of a match must not fail.
    /// </summary>
    public Promise<bool> Leave(IGameSession? gameSession) => Promise<bool>.Fulfilled(true);
}
