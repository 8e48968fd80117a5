namespace Harbinet.Players;

/// <summary>The keys of a player's currencies and user data that the player's record follows.</summary>
public static class PlayerKeys
{
    public const string Coins = "coins";
    public const string Tokens = "tokens";
    public const string MonthlyCoins = "monthlyCoins";
    public const string SeasonCoupons = "seasonCoupons";

    public const string Name = "name";
    public const string Social = "social";
    public const string NoAdsDate = "noAdsDate";
    public const string Division = "division";
    public const string League = "league";
    public const string Avatar = "avatarId";
    public const string ShortEventWinStreak = "shortEventWinStreak";
    public const string MonthlyPassEndDate = "monthlyPassEndDate";
    public const string ExtraMonthlyPassEndDate = "extraMonthlyPassEndDate";
    public const string OpenCount = "oCnt";
    public const string IsDeveloper = "isDev";
    public const string TableUnlockPoints = "tableUnlockPoints";
    public const string MoneySpent = "purchasing.moneySpent";
    public const string JoinDate = "joinD";
    public const string JoinVer = "joinVer";
    public const string Progression = "progression";
    public const string Missions = "missions";
    public const string LastPlayedMatchesDoubled = "lastPlayedMatchesDoubled";

    public const string Total = "stat.total.";
    public const string Monthly = "stat.monthly.";
    public const string TotalMaxCoins = Total + "maxCoins";

    /// <summary>Each is counted behind <see cref="Total"/> and behind <see cref="Monthly"/>.</summary>
    public static readonly IReadOnlyList<string> Counters =
    [
        "matchesPlayed", "playZivazo", "playCoinche", "matchesWon", "winZivazo", "winCoinche", "gLost",
        "rezivazos", "dixDeDers", "gameWonAttack", "gameWonDefense", "capots", "declarations",
        "fpRecipes", "fpDonations", "fpFloors",
    ];

    public static readonly IReadOnlyList<string> Statistics =
        [.. Counters.Select(static counter => Total + counter), TotalMaxCoins, .. Counters.Select(static counter => Monthly + counter)];

    /// <summary>Where a key's value stands in the player's record. Games left are "gLost" in the user data and "gLeft" there.</summary>
    public static string PathInRecord(string key) => key == MoneySpent ? "mSpent" : key.Replace(".gLost", ".gLeft");
}
