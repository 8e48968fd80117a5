using System.Text.RegularExpressions;

namespace Harbinet.Protocol.Matches;

/// <summary>Names those who may meet: the players of one game mode at the tables of one group.</summary>
public static partial class MatchCode
{
    public const string NormalMatchShortCode = "ZVZ_001";

    const string MatchGroupFormat = "GroupV3_2021_Rules_{0}_Range_{1}";

    [GeneratedRegex("^GroupV3_2021_Rules_(.*)_Range_(.*)$")]
    private static partial Regex MatchGroupRegex { get; }

    public static string Of(string gameMode, string tableRange) =>
        $"{NormalMatchShortCode}_{string.Format(MatchGroupFormat, gameMode, tableRange)}";

    public static (string GameMode, string TableRange) Read(string matchCode) =>
        Find(matchCode) ?? throw new ArgumentException("match group not valid");

    /// <summary>Nothing in any other text.</summary>
    public static (string GameMode, string TableRange)? Find(string matchCode) =>
        MatchGroupRegex.Match(matchCode.Replace($"{NormalMatchShortCode}_", "")) is { Success: true, Groups: var groups }
            ? (groups[1].Value, groups[2].Value)
            : null;
}

/// <summary>The keys of a player's properties that both sides go by.</summary>
public static class MatchProperty
{
    public const string UserId = "userId";
    public const string DisplayName = "displayName";
    public const string MatchCode = "matchCode";
    public const string Table = "tableShortCode";

    /// <summary>User ids between blanks.</summary>
    public const string BlockedUsers = "blockedUsersId";

    /// <summary>A letter for each user id, as JSON: equal letters sit together.</summary>
    public const string TeamPreferences = "teamPreferences";

    /// <summary>Each party member's own properties, as JSON.</summary>
    public const string PartyMembersData = "partyMembersData";
}
