using Harbinet.Competition;

namespace Harbinet.Events;

/// <summary>One race of the player's club: this week's, or the last one.</summary>
public sealed class Race(
    IEnumerable<GSData_ClubLeaderboardEntry> clubs,
    bool isCurrent,
    bool redeemed,
    string ingredientId,
    string[] allowedIngredients,
    int leagueId,
    string endDate,
    PersonalGoalsContainer? personalGoals)
{
    public readonly List<Pair> leaderboard = [.. clubs.Select(static club => new Pair(club, club.score))];
    public readonly bool isCurrent = isCurrent;
    public readonly string ingredientId = ingredientId;
    public readonly string[] allowedIngredients = allowedIngredients;
    public readonly int leagueId = leagueId;
    public readonly RaceCloudOps cloudOps = new();
    public readonly DateTime raceEndDate = DateTimeUtils.ParseStringToDate(endDate, "O");

    public bool redeemed = redeemed;

    public PersonalGoalsContainer? PersonalGoals { get; } = personalGoals;

    public Serialization_HRConfig.LeagueConfig? LeagueConfig => ServiceLocator.RaceManager.hrConfig.GetLeague(leagueId);

    public bool IsInProgress => isCurrent;

    /// <summary>It is over, and the player hasn't closed it yet.</summary>
    public bool CanRedeem => !isCurrent && !redeemed;

    public List<Pair> GetLeaderboard() => leaderboard;

    public DateTime GetEndDate() => raceEndDate;

    public string GetCurrentIngredient() => ingredientId;

    public string[] GetAllowedIngredients() => allowedIngredients;

    /// <summary>Empty for a place without a prize.</summary>
    public string GetVGShortCodeForPosition(int position)
    {
        if (LeagueConfig is not { } league)
            return "";
        var prize = league.GetVGPrize(position);
        Log.Info($"RACE DEBUG LOG: {position}PRIZE: {prize}");
        return prize;
    }

    /// <summary>The last place for a club that isn't in it.</summary>
    public int CurrentPosition(string? clubId) => LeagueConfig is not { } league
        ? int.MaxValue
        : leaderboard.Find(place => place.Item1.id == clubId)?.Item1.rank ?? league.ClubPerSlot;

    /// <summary>Closes the race for the player, with its prize if there is one.</summary>
    /// <param name="failed">The race stays as it was.</param>
    public void Redeem(Action<XR_RedeemResult>? callback, Action<Exception>? failed = null) => cloudOps.Redeem((result, _) =>
    {
        var manager = ServiceLocator.RaceManager;
        (manager.previousClubFirstPlace, manager.currentClubFirstPlace) = (result.xr_old_stars, result.xr_new_stars);
        redeemed = true;
        callback?.Invoke(result);
    }, failed);

    /// <summary>A club and its score.</summary>
    public sealed record Pair(GSData_ClubLeaderboardEntry Item1, int Item2);
}
