using Harbinet.Players;
using Harbinet.Protocol.Matches;

namespace Harbinet.Server.Matches;

/// <summary>What a player is matched by and shown as. No key stands in both maps.</summary>
sealed class PlayerProperties
{
    public Dictionary<string, string> texts = [];
    public Dictionary<string, double> numbers = [];

    public string UserId => texts[MatchProperty.UserId];

    public string Name => texts[MatchProperty.DisplayName];

    /// <summary>From the server's own records. Only these are shown to others: nobody sits down under another's name or rank.</summary>
    public static PlayerProperties Of(Caller player)
    {
        var data = player.Data;
        var (division, league) = (data.Number(PlayerKeys.Division), data.Number(PlayerKeys.League));
        return new()
        {
            texts = new()
            {
                [MatchProperty.UserId] = player.Id,
                [MatchProperty.DisplayName] = player.Name,
                ["avatarId"] = data.Text(PlayerKeys.Avatar),
                ["socialIds"] = data.Text(PlayerKeys.Social),
                ["club.id"] = data.Text("club.id"),
                ["monthlyPassEndDate"] = data.Text(PlayerKeys.MonthlyPassEndDate),
                ["extraMonthlyPassEndDate"] = data.Text(PlayerKeys.ExtraMonthlyPassEndDate),
            },
            numbers = new()
            {
                ["Division"] = division,
                ["division"] = division,
                ["grade"] = league,
                ["league"] = league,
                ["Level"] = 1,
                ["version"] = 1
            },
        };
    }

    /// <summary>With what the player's search adds to them: the table, the match code, whom they block.</summary>
    public PlayerProperties With(IEnumerable<KeyValuePair<string, object?>> claims)
    {
        var all = new PlayerProperties { texts = new(texts), numbers = new(numbers) };
        foreach (var (key, value) in claims.Where(claim => !texts.ContainsKey(claim.Key) && !numbers.ContainsKey(claim.Key)))
            if (value is string text)
                all.texts[key] = text;
            else if (value is long or double)
                all.numbers[key] = Convert.ToDouble(value);
        return all;
    }

    public bool Blocks(string userId) => texts.GetValueOrDefault(MatchProperty.BlockedUsers, "").Contains(userId, StringComparison.Ordinal);

    public SorvelMatchmakerPresence PresenceOn(Connection? connection) => new(false, connection?.Id ?? "", "", Name, UserId);
}
