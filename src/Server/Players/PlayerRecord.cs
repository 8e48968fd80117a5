using Harbinet.Players;
using Harbinet.Server.Accounts;
using Harbinet.Sorvel;
using static Harbinet.Players.PlayerKeys;

namespace Harbinet.Server.Players;

/// <summary>The user data that every account has from its birth, and the whole record that a game gets when it starts.</summary>
sealed class PlayerRecord : Feature
{
    static readonly string[] Numbers = [League, TableUnlockPoints, ShortEventWinStreak, MoneySpent];
    static readonly string[] Dates = [MonthlyPassEndDate, ExtraMonthlyPassEndDate, NoAdsDate];
    static readonly string[] InRecord =
        [.. Numbers, .. Dates, .. Statistics, Name, Division, Avatar, OpenCount, IsDeveloper, JoinDate, JoinVer, "club.id", "club.name"];

    static readonly string Version = typeof(PlayerKeys).Assembly.GetName().Version!.ToString(3);

    protected internal override void SetUp(Setup setup)
    {
        foreach (var key in (string[])[.. Numbers, .. Statistics, OpenCount, LastPlayedMatchesDoubled])
            setup.UserData(key, 0);
        foreach (var key in (string[])[.. Dates, Avatar, JoinVer, "audiencesIds", "fakeAudiencesIds"])
            setup.UserData(key, "");
        setup.UserData(Division, 1);
        setup.UserData(Name, static player => player.Name);
        setup.UserData(JoinDate, static player => player.Created);

        setup.On<AccountCreated>(static born => born.Player.Data.Set(JoinVer, Version));
        setup.On<AppOpened>(static opened => opened.Player.Data.Set(OpenCount, opened.Count));
        setup.OpenAppPart("user", Whole);
    }

    Dictionary<string, object?> Whole(Caller player)
    {
        var flat = new Dictionary<string, object?>
        {
            ["id"] = player.Id,
            ["isFirstLogin"] = player.Data.Number(OpenCount) == 1,
            ["lOpen"] = player.Now,
            ["lvl"] = 1,
            ["userDataSeasonalCoupons"] = player.Wallet.Balance(SeasonCoupons),
            ["achi.list"] = Server.Feature<Achievements>().All,
        };
        if (player.Data.Text(PlayerKeys.Social) is { Length: > 0 } social)
            flat[PlayerKeys.Social] = RecordJson.ParseMap(social);
        if (player.Data.Text(Migration.EarlierId) is { Length: > 0 } earlier)
            flat[Migration.EarlierId] = earlier;
        if (Server.Feature<AccountCodes>().EndingFor(player) is { Length: > 0 } ending)
            flat["hbId"] = ending;
        foreach (var currency in (string[])[Coins, Tokens, MonthlyCoins])
            flat[currency] = player.Wallet.Balance(currency);
        // The record takes its numbers and flags from texts, as it does from every later push. Wins by mode are only for profiles.
        foreach (var key in InRecord.Where(static key => key.Split('.')[^1] is not ("winZivazo" or "winCoinche")))
            flat[PathInRecord(key)] = player.Data.Text(key);
        return SorvelJsonUtility.Nest(flat);
    }
}
