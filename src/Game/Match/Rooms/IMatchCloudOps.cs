using static Zivazo.TagMultiplierExtensions;

/// <summary>The match's way to the server: its start, which takes the entry cost, and its end, which pays the prize.</summary>
public interface IMatchCloudOps
{
    void StartMatch(
        float multiplier,
        TableMultiplier? tableMultiplier,
        string[] playerIds,
        string? tournamentId,
        RejoinData? rejoinData,
        Action<StartMatchResponse>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback);

    void EndMatch(
        TableMultiplier? tableMultiplier,
        CloudOpsMatchResult matchResult,
        Action<CurrentMatchPrize?>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback);

    bool CanPayRematch(TableMultiplier tableMultiplier);
}

/// <summary>Answers at once, without any server.</summary>
public sealed class FakeMatchCloudOps : IMatchCloudOps
{
    public static readonly FakeMatchCloudOps Value = new();

    public void StartMatch(
        float multiplier,
        TableMultiplier? tableMultiplier,
        string[] playerIds,
        string? tournamentId,
        RejoinData? rejoinData,
        Action<StartMatchResponse>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback)
    {
        callback?.Invoke(new(true, new(), null));
        finallyCallback?.Invoke();
    }

    public void EndMatch(
        TableMultiplier? tableMultiplier,
        CloudOpsMatchResult matchResult,
        Action<CurrentMatchPrize?>? callback,
        Action<Exception>? errorCallback,
        Action? finallyCallback)
    {
        callback?.Invoke(null);
        finallyCallback?.Invoke();
    }

    public bool CanPayRematch(TableMultiplier tableMultiplier) => true;
}
