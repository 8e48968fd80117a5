using Harbinet.Competition;
using Harbinet.Sorvel;

namespace Harbinet.Server.Race;

/// <summary>The file "race.json".</summary>
sealed class RaceFile
{
    public const string Name = "race";

    const int CoinStep = 50;

    /// <summary>Long before any race.</summary>
    static readonly DateTime Always = new(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public int clubsInGroup;
    public League[] leagues = [];
    public PrizeShare[] prizes = [];

    /// <summary>A duration.</summary>
    public string membership = "";

    public float weakest, strongest;
    public HorseRacePersonalGoalStep[] goals = [];
    public HaySpecialIngredientProperties hay = new();
    public long magnet;

    /// <param name="pace">The league's computer clubs end the week between "weakest" and "strongest" times this.</param>
    /// <param name="stars">By rank.</param>
    public sealed record League(int up, int down, int minimum, long coins, long pace, int[]? stars = null);

    /// <param name="coins">The prize's share in the league's coins.</param>
    public sealed record PrizeShare(float coins, long tokens);

    public void Check()
    {
        var problem = leagues is [] || clubsInGroup < 2 ? "it needs a league, and two clubs in a group"
            : Array.Exists(leagues, league => league.up + league.down > clubsInGroup) ? "more clubs leave a league than it has"
            : Array.Exists(leagues[..^1], league => league.up != prizes.Length)
                ? "below the highest league every club with a prize must rise, and no other"
            : leagues[0].down > 0 || leagues[^1].up > 0 ? "no club falls below the lowest league, or rises above the highest"
            : goals.Zip(goals.Skip(1)).Any(static pair => pair.First.unlockPoints >= pair.Second.unlockPoints)
                ? "each goal needs more than the last"
            : Duration.Parse(membership) < TimeSpan.Zero ? "\"membership\" is no duration"
            : null;
        if (problem is not null)
            throw Catalogue.Fault(Name, nameof(leagues), problem);
    }

    /// <param name="ingredients">What the race takes.</param>
    public Serialization_HRConfig Rules(string[] ingredients) => new()
    {
        leagues = [.. leagues.Select(RulesOf)],
        feedIngredients = ingredients,
        startClamp = Window.Write(Always),
        minDurationForPrize = membership,
        haySpecialIngredientProperties = hay,
    };

    Serialization_HRConfig.LeagueConfig RulesOf(League league, int id) => new()
    {
        id = id,
        key = $"league{id}",
        locKey = $"club_league_{id}",
        clubPerSlot = clubsInGroup,
        numPromotions = league.up,
        numRelegations = league.down,
        minDonationForPrize = league.minimum,
        vgPrizes = [.. prizes.Select((_, place) => $"race_{id}_{place + 1}")],
        prizes = [.. prizes.Select(share => new Serialization_HRConfig.Prize
        {
            rewards = [Amounts.Reward(Goods.Coins, (long)Math.Round(league.coins * share.coins / CoinStep) * CoinStep),
                Amounts.Reward(Goods.Tokens, share.tokens)],
        })],
        stars = league.stars ?? [],
    };
}
