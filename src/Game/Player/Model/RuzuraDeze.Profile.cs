using Harbinet.DataModel.Implementation;
using Harbinet.Sorvel;
using Harbinet.Zivazo.Core.DataModel;
using Map = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Zivazo;

public sealed partial class RuzuraDeze
{
    /// <summary>Makes this record another player's, from what the server shows of that player. No change event is raised.</summary>
    public RuzuraDeze FillFromUserData(string userId, Map userData)
    {
        UserId = userId;
        Username = ReadText(userData, "displayName");
        SocialNetworks = ReadSocial(userData.GetValueOrDefault("social"));
        AvatarId = ReadText(userData, "avatarId");
        Division = ReadInt(userData, "division", 1);
        Grade = ReadInt(userData, "league", 0);
        Coins = ReadLong(userData, "coins", 0);
        Tokens = ReadLong(userData, "tokens", 0);
        MonthlyPassEndDate = ReadText(userData, "monthlyPassEndDate");
        ExtraMonthlyPassEndDate = ReadText(userData, "extraMonthlyPassEndDate");
        UserDataSeasonalCoupons = ReadLong(userData, "seasonCoupons", 0);
        TableUnlockPoints = ReadInt(userData, "tableUnlockPoints", 0);
        var club = ReadMap(userData, "club");
        ClubUpdate(ReadText(club, "id"), ReadText(club, "name"));
        var stat = ReadMap(userData, "stat");
        Statistics = new() { Monthly = ReadStatistics(ReadMap(stat, "monthly")), Total = ReadStatistics(ReadMap(stat, "total")) };
        return this;
    }

    public static int ReadInt(Map data, string key, int defaultValue)
    {
        var value = ReadLong(data, key, defaultValue);
        if (value > int.MaxValue)
            Log.Exception(new ArgumentException($"Cannot downcast {value} to int: too big"));
        return unchecked((int)value);
    }

    public static long ReadLong(Map data, string key, int defaultValue) => data.GetValueOrDefault(key) switch
    {
        int small => small,
        long large => large,
        _ => defaultValue,
    };

    static string ReadText(Map data, string key) => data.GetValueOrDefault(key) as string ?? "";

    static Map ReadMap(Map data, string key) => data.GetValueOrDefault(key) as Map ?? new Dictionary<string, object?>();

    static ExternalIds ReadSocial(object? social)
    {
        var ids = new ExternalIds();
        try
        {
            if (social is string { Length: > 0 } json)
                SorvelJsonUtility.FromJsonOverwrite(json, ids, includeFirstLevel: true);
            else if (social is Map map)
                SorvelJsonUtility.FromObjectOverride(map, ids, includeFirstLevel: true);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }

        return ids;
    }

    static ZivazoStatistics ReadStatistics(Map data) => new()
    {
        GameWon = ReadInt(data, "winZivazo", 0) + ReadInt(data, "winCoinche", 0),
        GameLeft = ReadInt(data, "gLost", 0),
        MatchesPlayed = ReadLong(data, "matchesPlayed", 0),
        PlayZivazo = ReadLong(data, "playZivazo", 0),
        PlayCoinche = ReadLong(data, "playCoinche", 0),
        Rezivazos = ReadLong(data, "rezivazos", 0),
        DixDeDers = ReadLong(data, "dixDeDers", 0),
        GameWonAttack = ReadLong(data, "gameWonAttack", 0),
        GameWonDefense = ReadLong(data, "gameWonDefense", 0),
        MatchesWon = ReadLong(data, "matchesWon", 0),
        Donations = ReadLong(data, "fpDonations", 0),
        Floors = ReadLong(data, "fpFloors", 0),
        RecipesDone = ReadLong(data, "fpRecipes", 0),
    };
}
