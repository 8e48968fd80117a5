using Harbinet.DataModel.Implementation;
using Harbinet.Players;
using Harbinet.Server.Accounts;
using static Harbinet.Players.PlayerKeys;

namespace Harbinet.Server.Players;

/// <summary>What players may know of each other, and how they find each other.</summary>
sealed class Profiles : Feature
{
    const int MostProfilesAtOnce = 100, MostInATurn = 50;
    const int MostFound = 50;

    // Looking through all other records of all players would keep those who search for something else waiting.
    protected internal override void SetUp(Setup setup) =>
        setup.Tables("profiles", $"create index records_of_devices on records(json) where kind = '{nameof(AccountDevices)}'");

    [Call("User_GetUsersProfiles")]
    object GetProfiles(Caller _, GetUserProfilesEventDataInput request)
    {
        if (request.userIds.Count > MostProfilesAtOnce)
            throw new Refusal("tooManyProfiles", $"At most {MostProfilesAtOnce} profiles can be had at once.");
        var ids = request.userIds.Distinct().ToArray();
        var users = ProfilesOf(ids.Take(MostInATurn), request.withExtraData);
        // A hundred would keep everybody waiting, so the rest has a turn of its own.
        return ids.Length <= MostInATurn ? new GetUserProfilesEventDataOutput { users = users } : Search.For(_ => ids[MostInATurn..],
            (_, rest) => new GetUserProfilesEventDataOutput { users = [.. users, .. ProfilesOf(rest, request.withExtraData)] });
    }

    /// <summary>
    /// By a piece of the name or by the whole id; whoever has just that name comes first. The cursor is the last place of the page before.
    /// </summary>
    [Call("Friends_SearchUsers")]
    Search Find(Caller _, SearchPlayerRequest request)
    {
        var term = PlayerNames.Cut(request.searchTerm.Trim(), 64);
        var (letters, limit) = (PlainLetters.Of(term), Math.Clamp(request.limit, 1, MostFound));
        return Search.For(
            database => letters.Length == 0 ? [] : database.Query<string>($"""
                select (plain(name) <> {letters}) || id as place from accounts
                where (id = {term} or instr(plain(name), {letters}))
                  and not exists (select 1 from pending_deletions where account = accounts.id)
                  and place > {request.cursor ?? ""}
                order by place limit {limit + 1}
                """),
            (_, places) => new SearchPlayerResponse
            {
                userIds = ProfilesOf(places.Take(limit).Select(static place => place[1..]), withExtraData: true),
                canFetchMore = places.Count > limit,
                cursor = places.Count > limit ? places[limit - 1] : "",
            });
    }

    /// <summary>A device's id is a claim, so no more is told of its other accounts than anybody may know.</summary>
    [Call("GetHBIDPlayers")]
    Search OnSameDevice(Caller player, GetHBIDPlayersEventDataInput request)
    {
        if (player.Record<AccountDevices>().ids.LastOrDefault() != request.deviceId)
            throw new Refusal("notYourDevice");
        var callerId = player.Id;
        return Search.For(
            database => database.Query<string>($"""
                select account from records, json_each(records.json, '$.ids')
                where kind = 'AccountDevices' and json_each.value = {request.deviceId} and account <> {callerId} limit {MostFound}
                """),
            (_, ids) => new { players = ids.Select(Server.FindPlayer).OfType<Caller>().Select(Summary).ToArray() });
    }

    static object Summary(Caller player) => new
    {
        id = player.Id, name = player.Name, avatarId = player.Data.Text(Avatar), coins = player.Wallet.Balance(Coins),
        tokens = player.Wallet.Balance(Tokens), division = player.Data.Number(Division), league = player.Data.Number(League),
    };

    List<SearchUserData> ProfilesOf(IEnumerable<string> ids, bool withExtraData) =>
    [
        .. ids.Select(Server.FindPlayer).OfType<Caller>().Select(player => new SearchUserData
        {
            userId = player.Id,
            displayName = player.Name,
            userData = RecordJson.Write(player.PublicData()),
            medals = withExtraData ? Medals.Of(player) : [],
            trophies = withExtraData ? player.Record<PlayerTrophies>() : new(),
        }),
    ];
}

public static class PublicDataExtension
{
    /// <summary>What anybody may know of a player, under dotted keys whose first part the game drops.</summary>
    public static Dictionary<string, object> PublicData(this Caller player)
    {
        var shown = player.RowData();
        foreach (var currency in (string[])[Coins, Tokens, SeasonCoupons])
            shown["user." + currency] = player.Wallet.Balance(currency);
        foreach (var key in (string[])["club.id", "club.name"])
            shown["user." + key] = player.Data.Text(key);
        foreach (var key in Statistics)
            shown["user." + key] = PlayerStatistics.Read(player, key);
        return shown;
    }

    /// <summary>Where else the player's picture may be found.</summary>
    public static ExternalIds SocialIds(this Caller player) =>
        player.Data.Text(PlayerKeys.Social) is { Length: > 0 } ids ? RecordJson.Read<ExternalIds>(ids) : new();

    /// <summary>As much of the public data as a row in a long list shows.</summary>
    public static Dictionary<string, object> RowData(this Caller player)
    {
        // Lists of members only ask whether there is a device; which one is nobody else's business.
        var shown = new Dictionary<string, object> { ["acct.displayName"] = player.Name, ["acct.deviceId"] = "1" };
        foreach (var key in (string[])[Avatar, MonthlyPassEndDate, ExtraMonthlyPassEndDate, PlayerKeys.Social])
            shown["user." + key] = player.Data.Text(key);
        foreach (var key in (string[])[Division, League, TableUnlockPoints])
            shown["user." + key] = player.Data.Number(key);
        return shown;
    }
}
