using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Harbinet.Server.Accounts;

/// <summary>The tokens of those who are signed in. Only hashes are stored, so the database gives nobody a way in.</summary>
sealed class Sessions : Feature
{
    /// <summary>The limit for each kind of an account's tokens: as many devices can be signed in at once.</summary>
    const int MostTokens = 20;

    static readonly TimeSpan TokenLife = TimeSpan.FromHours(2);

    /// <summary>
    /// No shorter than a login's token: games take up their session again on an encrypted line, where nothing gives that one new life.
    /// </summary>
    static readonly TimeSpan RefreshLife = Logins.TokenLife;

    public static byte[] Hash(string secret) => SHA256.HashData(Encoding.UTF8.GetBytes(secret));

    public string? AccountOf(string? token, DateTime now) => AccountOf(token, isRefresh: false, now);

    public SessionGrant Begin(Caller player, bool created)
    {
        var (expires, refreshExpires) = (Server.Now + TokenLife, Server.Now + RefreshLife);
        return new(NewToken(player, isRefresh: false, expires), NewToken(player, isRefresh: true, refreshExpires),
            expires, refreshExpires, player.Id, player.Name, created, Server.Now);
    }

    /// <summary>Every device must sign in anew.</summary>
    public void EndAll(Caller player)
    {
        Server.Database.Execute($"delete from tokens where account = {player.Id}");
        player.SendAway(ownToo: true);
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("sessions", """
            create table tokens(hash blob primary key, account text not null references accounts on delete cascade,
                is_refresh integer not null, expires integer not null) without rowid;
            create index tokens_by_end on tokens(expires);
            """,
            "create index tokens_by_account on tokens(account, is_refresh, expires)");
        setup.Web("POST", WebPath.Refresh, visit => WebReply.Json(Refresh(visit.Body<RefreshRequest>())));
        setup.Hourly(() => Server.Database.Execute($"delete from tokens where expires < {Server.Now}"));
    }

    // The old refresh token stays good, since the answer may get lost.
    SessionGrant Refresh(RefreshRequest request) => AccountOf(request.refreshToken, isRefresh: true, Server.Now) is { } account
        ? Begin(Server.Player(account), created: false)
        : throw new CallFailed("Session refresh expired", CallFailure.Unauthorized);

    string? AccountOf(string? token, bool isRefresh, DateTime now) => string.IsNullOrEmpty(token)
        ? null
        : Server.Database.First<string>(
            $"select account from tokens where hash = {Hash(token)} and is_refresh = {isRefresh} and expires > {now}");

    string NewToken(Caller player, bool isRefresh, DateTime expires)
    {
        var token = Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(32));
        Server.Database.Execute($"insert into tokens values({Hash(token)}, {player.Id}, {isRefresh}, {expires})");
        // The new one stays. Those that end days later are older: the machine has lost its date since.
        Server.Database.Execute($"""
            delete from tokens where hash in
                (select hash from tokens where account = {player.Id} and is_refresh = {isRefresh}
                order by hash <> {Hash(token)}, expires > {expires.AddDays(1)}, expires desc limit -1 offset {MostTokens})
            """);
        return token;
    }
}
