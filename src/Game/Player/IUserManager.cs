namespace Zivazo;

/// <summary>The signed-in player's way to the server. Every callback may be left out; the final one comes after any outcome.</summary>
public interface IUserManager
{
    RuzuraDeze? CurrentUser { get; }

    void GetUserProfile(string userId, Action<RuzuraDeze>? callback, Action? errorCallback, bool useCache);
    void AddFriend(string userId, Action? callback, Action? errorCallback);
    void RemoveFriend(string userId, Action? callback, Action? errorCallback);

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
}

/// <summary>The server's answer to the start of a match.</summary>
/// <param name="Result">Whether the server confirmed the start.</param>
/// <param name="OutcomeRewards">What each outcome will give.</param>
/// <param name="Safe">The state of the player's safe, if it changed.</param>
public sealed record StartMatchResponse(bool Result, CurrentMatchPrize OutcomeRewards, object? Safe);
