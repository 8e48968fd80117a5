using Harbinet.Collections;
using Harbinet.Competition;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Players;
using Harbinet.Sorvel.Friends;
using Zivazo;

namespace Harbinet.Tools;

/// <summary>Knows the player of this device and nobody else. Every match may start, and none is paid for.</summary>
public class OfflineUserManager(RuzuraDeze user) : IUserManager
{
    public event EventHandler<MatchEventArgs>? MatchStarted { add { } remove { } }
    public event EventHandler<MatchEventArgs>? MatchEnded { add { } remove { } }

    public RuzuraDeze CurrentUser => user;
    public OnlineStatus Status { get; set; }
    public bool IsInChestBreak => false;
    public Dictionary<string, UserStatus> UserStatusDictionary { get; set; } = [];

    public void GetUserProfile(string userId, Action<RuzuraDeze>? callback, Action<Exception>? errorCallback)
    {
        if (userId == user.UserId)
            callback?.Invoke(user);
        else
            errorCallback?.Invoke(new KeyNotFoundException("User not found."));
    }

    public void GetUsersProfiles(List<string> userIds, Action<List<RuzuraDeze>>? callback, Action<Exception>? errorCallback) =>
        callback?.Invoke([]);
    public void FindPlayers(string query, Action<List<RuzuraDeze>>? callback, Action? finallyCallback) => finallyCallback?.Invoke();
    public Task AddFriend(string userId, Action? callback, Action? finallyCallback) => Task.CompletedTask;
    public Task RemoveFriend(string userId, Action? callback, Action? finallyCallback) => Task.CompletedTask;
    public Task BeginChestBreak() => Task.CompletedTask;
    public OnlineStatus GetActiveSceneStatus() => OnlineStatus.Ready;
    public Task SubscribeUsersStatus(List<string> userIds) => Task.CompletedTask;
    public void SubscribeToStatusChanged(string userId, Action<OnlineStatus> handler, bool removeOthers) { }
    public void UnsubscribeUserStatusChanged(string userId) { }
    public List<RuzuraDeze>? CachedFriendsList => null;
    public void ResetFriendsCache() { }
    public Task<List<RuzuraDeze>?> GetFriends(bool forceReload) => Task.FromResult<List<RuzuraDeze>?>([]);
    public Task<List<ZivazoFriendRequestNotification>> GetFriendsNotifications() =>
        Task.FromResult<List<ZivazoFriendRequestNotification>>([]);
    public void AcceptFriendRequest(string userId, Action? callback) { }
    public void DeclineFriendRequest(string userId, Action? callback) { }
    public void RemoveMyFriendRequest(string userId, Action? callback) { }
    public void ConsumeChest(int division, Action<ReceivedCollectiblesContainer?>? callback) { }
    public void GetHBIDPlayers(string deviceId, Action<List<RuzuraDeze>>? callback) => callback?.Invoke([]);
    public Task ReportUser(string reportedId, string reason, Action<string> callback, Action? finallyCallback) => Task.CompletedTask;
    public void GetExtractedPrizes(Action? callback) { }
    public void GetTournaments(Action<List<TournamentData>>? callback, Action? finallyCallback) { }
    public void GetTournament(string tournamentId, Action<PlayerTournament?>? callback) { }
    public void StarterPack(Action? finallyCallback) => finallyCallback?.Invoke();
    public void ReduceChestTime(Action<bool>? callback) { }
    public void AcceptReferral(string referrerId, Action<bool>? callback, Action<Exception>? errorCallback) => callback?.Invoke(false);
    public void CheckNewReferrals(Action<bool, List<string>>? callback) { }

    public virtual void StartMatch(
        RejoinData? rejoinData,
        StartMatch<RuzuraDeze> match,
        Action<StartMatchResponse>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback)
    {
        callback?.Invoke(new(true, new(), null));
        finallyCallback?.Invoke();
    }

    public virtual void EndMatch(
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
sealed class OfflineMultiplayer : IMultiplayer
{
    public event EventHandler<Harbinet.Foundation.SingleEventArgs<ChallengeData>>? ChallengeReceived { add { } remove { } }

    public string? MyId => null;

    public IConnectionStatusManager ConnectionStatus { get; } = new ConnectionStatusManager();

    static Promise<IGameSession> Nobody => Promise<IGameSession>.Rejected(new MatchNotFoundException("There is no server."));

    public Promise<IGameSession> RandomMatch(MatchArgs args, PromiseCancellationToken cancel, Action<Participant[]>? progress) => Nobody;

    public Promise<IGameSession> SendChallenge(
        MatchArgs args,
        IReadOnlyDictionary<int, string> players,
        IReadOnlyDictionary<string, object?>? customData,
        PromiseCancellationToken cancel,
        Action<ChallengeProgress>? progress) => Nobody;

    public Promise<IGameSession> AcceptChallenge(
        string challengeId, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) => Nobody;

    public Promise RefuseChallenge(string challengeId) => Nobody;

    public Promise<IGameSession> Rematch(
        IGameSession gameSession, PromiseCancellationToken cancel, Action<Participant[]>? progress) => Nobody;

    public Promise<IGameSession> Rejoin(string matchId) => Nobody;

    public Promise<bool> Leave(IGameSession? gameSession) => Promise<bool>.Fulfilled(true);
}

/// <summary>Nobody is a friend, and nobody can become one.</summary>
sealed class NoFriends : ISorvelFriends
{
    public event Action? FriendsInitialized { add { } remove { } }
    public event Action<Friend>? FriendRequestReceived { add { } remove { } }
    public event Action<Friend>? FriendRequestAccepted { add { } remove { } }
    public event Action<string, string>? FriendStatusChanged { add { } remove { } }

    public bool HasMoreFriends => false;

    public Task<FriendList> GetFriends() => Task.FromResult(new FriendList([], []));
    public Task<FriendList> GetAllFriends(bool forceReload) => GetFriends();
    public Task<Friend[]> GetPendingFriendRequests() => Task.FromResult<Friend[]>([]);
    public bool IsAlreadyInvited(string userId) => false;
    public Task SendFriendRequest(string userId) => Task.CompletedTask;
    public Task SendFriendRequests(string[] userIds) => Task.CompletedTask;
    public Task AcceptFriendRequest(string userId) => Task.CompletedTask;
    public Task AcceptFriendRequests(string[] userIds) => Task.CompletedTask;
    public Task RemoveFriend(string userId) => Task.CompletedTask;
    public Task RemoveFriends(string[] userIds) => Task.CompletedTask;
    public Task BlockFriend(string userId) => Task.CompletedTask;
    public void SetStatus(string status) { }
    public string GetStatus(string userId) => "";
    public void Reset() { }
}
