/*
 * Finds a date's season by its month alone: 12 % 12 / 3 is 0, Winter, and 11 % 12 / 3 is 3,
 * Autumn. The numbers of the enum must keep matching this formula.
 */
namespace Zivazo;

public enum Season
{
    Winter = 0,
    Spring = 1,
    Summer = 2,
    Autumn = 3,
}

public static class SeasonExtension
{
    /// <summary>Winter begins with December.</summary>
    public static Season ToSeason(this DateTime date) => (Season)(date.Month % 12 / 3);
}
