using Harbinet.Competition;
using Harbinet.Events;
using Harbinet.Players;

namespace Zivazo;

/// <summary>
/// The signed-in player, and the server's services that concern players. Every callback may be left out; a final one comes
/// after any outcome.
/// </summary>
public interface IUserManager
{
    event EventHandler<MatchEventArgs>? MatchStarted;
    event EventHandler<MatchEventArgs>? MatchEnded;

    RuzuraDeze CurrentUser { get; }

    /// <summary>The player's own presence. Setting it tells the others; but for "offline" it changes with the server's echo.</summary>
    OnlineStatus Status { get; set; }

    /// <summary>Between two matches the player opens the table's chest, and still seems to play.</summary>
    bool IsInChestBreak { get; }

    /// <summary>The presence of the players who are followed, by user id.</summary>
    Dictionary<string, UserStatus> UserStatusDictionary { get; set; }

    /// <summary>From the server, unless it was fetched within the last hour.</summary>
    void GetUserProfile(string userId, Action<RuzuraDeze>? callback, Action<Exception>? errorCallback = null);

    /// <summary>The callback gets the profiles that could be had, also after a failure: cached ones first, then the fetched ones.</summary>
    void GetUsersProfiles(List<string> userIds, Action<List<RuzuraDeze>>? callback, Action<Exception>? errorCallback = null);

    void FindPlayers(string query, Action<List<RuzuraDeze>>? callback, Action? finallyCallback = null);

    void StartMatch(
        RejoinData? rejoinData,
        StartMatch<RuzuraDeze> match,
        Action<StartMatchResponse>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback);

    void EndMatch(
        ZivazoEndMatch match,
        GameTable? table,
        Action<CurrentMatchPrize?>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback);

    /// <summary>None until the friends have been loaded.</summary>
    List<RuzuraDeze>? CachedFriendsList { get; }

    void ResetFriendsCache();

    /// <summary>After a failure, which the player is told of, whatever list was there before.</summary>
    Task<List<RuzuraDeze>?> GetFriends(bool forceReload);

    Task<List<ZivazoFriendRequestNotification>> GetFriendsNotifications();
    void AcceptFriendRequest(string userId, Action? callback);
    void DeclineFriendRequest(string userId, Action? callback);
    void RemoveMyFriendRequest(string userId, Action? callback);
    Task AddFriend(string userId, Action? callback, Action? finallyCallback = null);
    Task RemoveFriend(string userId, Action? callback, Action? finallyCallback = null);

    /// <summary>Friends who have pressed "Play again" wait for whoever still seems to play.</summary>
    Task BeginChestBreak();

    /// <summary>The status that the active screen asks for.</summary>
    OnlineStatus GetActiveSceneStatus();

    Task SubscribeUsersStatus(List<string> userIds);

    /// <summary>Does nothing for a player who isn't followed.</summary>
    void SubscribeToStatusChanged(string userId, Action<OnlineStatus> handler, bool removeOthers);

    /// <summary>Drops all handlers of that player, who stays followed.</summary>
    void UnsubscribeUserStatusChanged(string userId);

    void StarterPack(Action? finallyCallback);
    void ConsumeChest(int division, Action<ReceivedCollectiblesContainer?>? callback);

    /// <summary>Pays for a shorter wait for the free chest. The callback hears whether that was done.</summary>
    void ReduceChestTime(Action<bool>? callback);

    void GetExtractedPrizes(Action? callback);

    /// <summary>Unlike the others, this final callback follows a success only.</summary>
    void GetTournaments(Action<List<TournamentData>>? callback, Action? finallyCallback);

    void GetTournament(string tournamentId, Action<PlayerTournament?>? callback);

    void AcceptReferral(string referrerId, Action<bool>? callback, Action<Exception>? errorCallback);

    /// <summary>The callback learns whether invited players have come for whom a reward is due, and who they are.</summary>
    void CheckNewReferrals(Action<bool, List<string>>? callback);

    /// <summary>The other accounts that this device has held.</summary>
    void GetHBIDPlayers(string deviceId, Action<List<RuzuraDeze>>? callback);

    /// <param name="reason">The name of a <see cref="ReportType"/>.</param>
    /// <param name="callback">Gets the key of the text that tells how it went.</param>
    Task ReportUser(string reportedId, string reason, Action<string> callback, Action? finallyCallback);
}

/// <summary>The server's answer to the start of a match.</summary>
/// <param name="Result">Whether the server confirmed the start.</param>
/// <param name="OutcomeRewards">What each outcome will give.</param>
/// <param name="Safe">The state of the player's safe, if it changed.</param>
public sealed record StartMatchResponse(bool Result, CurrentMatchPrize OutcomeRewards, SafeData? Safe);

/// <summary>How the balances changed between a call and its answer.</summary>
public sealed class MatchEventArgs(long deltaCoins, long deltaTokens) : EventArgs
{
    public long deltaCoins = deltaCoins;
    public long deltaTokens = deltaTokens;
}

public sealed class UserChangedEventArgs(RuzuraDeze oldValue, RuzuraDeze newValue) : EventArgs
{
    public readonly RuzuraDeze oldValue = oldValue;
    public readonly RuzuraDeze newValue = newValue;
}
