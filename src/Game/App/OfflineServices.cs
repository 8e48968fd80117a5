using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;

namespace Zivazo;

/// <summary>Knows the player of this device and nobody else. Every match may start, and none is paid for.</summary>
sealed class OfflineUserManager(RuzuraDeze user) : IUserManager
{
    public RuzuraDeze? CurrentUser => user;

    public void GetUserProfile(string userId, Action<RuzuraDeze>? callback, Action? errorCallback, bool useCache)
    {
        if (userId == user.UserId)
            callback?.Invoke(user);
        else
            errorCallback?.Invoke();
    }

    public void AddFriend(string userId, Action? callback, Action? errorCallback) => errorCallback?.Invoke();

    public void RemoveFriend(string userId, Action? callback, Action? errorCallback) => errorCallback?.Invoke();

    public void StartMatch(
        RejoinData? rejoinData,
        StartMatch<RuzuraDeze> match,
        Action<StartMatchResponse>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback)
    {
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
        callback?.Invoke(null);
        finallyCallback?.Invoke();
    }
}

/// <summary>No connection, and so none that could be lost.</summary>
sealed class OfflineMultiplayer : IMultiplayer, IConnectionStatusManager
{
    public IConnectionStatusManager ConnectionStatus => this;

    public IReadOnlyDictionary<string, bool> CurrentStatus { get; } = new Dictionary<string, bool>();

    public event EventHandler<ConnectionStatusChangedEventArgs>? ConnectionStatusChanged { add { } remove { } }

    public Promise<bool> Leave(IGameSession gameSession) => Promise<bool>.Fulfilled(true);
}
