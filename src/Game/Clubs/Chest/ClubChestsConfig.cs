namespace Harbinet.App;

/// <summary>The chest that a club fills together each week, segment by segment.</summary>
[ConfigType("clubChest")]
public sealed class ClubChestsConfig : ConfigObject
{
    public string _id = "";
    public int active;
    public ClubChestSegment[] segments = [];

    /// <summary>The date on which the chest starts.</summary>
    public string startClamp = "";
    public string chestPauseDuration = "0s";

    List<ClubChestSegment>? sorted;

    /// <summary>From the fewest points to the most.</summary>
    public List<ClubChestSegment> Segments =>
        sorted?.Count == segments.Length ? sorted : sorted = [.. segments.OrderBy(static segment => segment.points)];

    public TimeSpan ChestPauseDuration => Duration.ParseToTimeSpan(chestPauseDuration);

    public bool IsChestStarted => ServiceLocator.NowProvider.UtcNow > startClamp.ToDateTime();

    /// <summary>The highest that is reached; of several with the same points the first.</summary>
    public ClubChestSegment? RedeemSegment(int points) =>
        Segments.Where(segment => segment.points <= points).MaxBy(static segment => segment.points);

    /// <summary>-1 when none is reached.</summary>
    public int RedeemSegmentIndex(int points) => RedeemSegment(points) is { } reached ? Segments.IndexOf(reached) : -1;

    /// <summary>The next to be reached.</summary>
    public ClubChestSegment? CurrentSegment(int points) => Segments.Find(segment => segment.points > points);

    public bool Finished(int points) => CurrentSegment(points) is null;

    public override string ToString() => $"[ClubChestsConfig] _id: {_id} segments: {segments.Length} Segments: {Segments.Count}";
}

public sealed class ClubChestSegment
{
    public int points;
    public string prizeVG = "";

    /// <summary>One prize for each league of clubs; the last also holds for those above.</summary>
    public string[] leaguesPrize = [];

    public string GetPrizeVG(int leagueId) =>
        leaguesPrize.Length == 0 ? prizeVG : leaguesPrize[Math.Min(leagueId, leaguesPrize.Length - 1)];

    public override string ToString() => $"[ClubChestSegment] points: {points} oldPrizeVG: {prizeVG} leagusPrizes: {leaguesPrize.Length}";
}
