using Harbinet.Foundation;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Players;

/// <summary>
/// What a statistics page shows. Players without an account get believable figures that follow from their names, the same on
/// every device; the own profile and the others' invent them in different ways.
/// </summary>
public readonly record struct ProfileFigures(
    float WonPercentage, long Played, bool PrefersCoinche, long Recipes, long Floors, long Donations)
{
    const uint FewestInventedMatches = 23;

    public string Mode => PrefersCoinche ? "coinche" : "zivazo";

    /// <summary>The favourite mode is that of the month; the career settles a tie.</summary>
    public static ProfileFigures OfOwnProfile(RuzuraDeze user, StatsPeriod period)
    {
        if (user.IsGuest)
            return Invented(user.Username);
        var (month, total) = (user.Statistics.Monthly, user.Statistics.Total);
        var deciding = month.PlayZivazo == month.PlayCoinche ? total : month;
        return Counted(period == StatsPeriod.Total ? total : month, deciding.PlayZivazo < deciding.PlayCoinche);
    }

    public static ProfileFigures OfOtherProfile(RuzuraDeze user, StatsPeriod period)
    {
        var total = user.Statistics.Total;
        if (!user.IsGuest)
            return Counted(period == StatsPeriod.Total ? total : user.Statistics.Monthly, total.PlayZivazo < total.PlayCoinche);
        var month = Invented(user.Username);
        if (period == StatsPeriod.Monthly)
            return month;

        var (seed, growth) = (SeedOf(user.Username), user.Grade / 3f + 1);
        return month with
        {
            WonPercentage = PercentageOf(growth + seed),
            Played = (long)(growth + 1 + growth * month.Played),
            Recipes = (long)(growth * month.Floors * (growth * seed % 20) + month.Recipes),
            Donations = (long)(growth * month.Donations + seed % 53),
        };
    }

    static ProfileFigures Counted(ZivazoStatistics counters, bool prefersCoinche) =>
        new(counters.MatchWonPercentage, counters.MatchesPlayed, prefersCoinche, counters.RecipesDone, counters.Floors, counters.Donations);

    static ProfileFigures Invented(string name)
    {
        var seed = SeedOf(name);
        var floors = seed % 7 + 1;
        return new(
            PercentageOf(seed), Math.Max(seed % 150, FewestInventedMatches), seed % 2 == 1, floors * (seed % 20), floors, seed % 100);
    }

    static uint SeedOf(string name) => (uint)Math.Abs((long)name.StableHash());

    /// <summary>From 45 to 55.</summary>
    static float PercentageOf(float seed) => (seed % 1000 - 500) / 100 + 50;
}

public enum StatsPeriod
{
    Monthly = 0,
    Total = 1,
}
