using System.Security.Cryptography;
using System.Text;
using Harbinet.Players;

namespace Harbinet.Server.Accounts;

/// <summary>
/// Names and passwords by which players find their account again on another machine. A login belongs to one account at most.
/// </summary>
public sealed class Logins : Feature
{
    const int Rounds = 600_000;
    const int SaltLength = 16;
    const int HashLength = 32;
    const int MostTokens = 20;
    const int MostPlaces = 10;

    internal static readonly TimeSpan TokenLife = TimeSpan.FromDays(180);

    /// <summary>A login that no account has taken by then was given up.</summary>
    static readonly TimeSpan FreeFor = TimeSpan.FromDays(1);

    /// <summary>An unknown name costs the same work as a known one.</summary>
    static readonly Stored Nobody = new("", new byte[SaltLength], Rounds, new byte[HashLength]);

    readonly Dictionary<string, int> madeThisHour = [];
    readonly Paces<string> paces = new(100, TimeSpan.FromSeconds(10));

    /// <summary>New players are asked whether they have a login. Developers' tools would only have to get past it.</summary>
    public bool IsOffered { get; set; } = true;

    /// <exception cref="CallFailed">The token is unknown or has ended.</exception>
    public string? OwnerOf(string token) => AccountOf(LoginOf(token));

    public bool HasLogin(Caller player) => Server.Database.First<string>($"select id from logins where account = {player.Id}") is not null;

    internal bool IsOf(Caller player, string login) => AccountOf(login) == player.Id;

    /// <exception cref="CallFailed">The token is no good, the login is another account's, or the account has another.</exception>
    public void Link(Caller player, string token)
    {
        var login = LoginOf(token);
        if (AccountOf(login) is { } owner)
        {
            if (owner != player.Id)
                throw new CallFailed("This login belongs to another account.", SignIn.Conflict);
            return;
        }

        if (HasLogin(player))
            throw new CallFailed("The account has a login already.", SignIn.Conflict);
        Server.Database.Execute($"update logins set account = {player.Id} where id = {login}");
        player.Data.Set(PlayerKeys.Social, new { FB = login });
        Server.Feature<AccountCodes>().GiveWay(player);
    }

    /// <summary>The login goes for good, and its name is free again.</summary>
    public void Remove(Caller player)
    {
        Server.Database.Execute($"delete from logins where account = {player.Id}");
        player.Data.Set(PlayerKeys.Social, "");
    }

    /// <returns>Nobody where no account has such a login.</returns>
    public Caller? FindOwner(string name) =>
        Server.Database.First<string>($"select account from logins where key = {KeyOf(LoginRules.Name(name) ?? "")}") is { } account
            ? Server.Player(account)
            : null;

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("logins", """
            create table logins(id text primary key, key text not null unique, name text not null, salt blob not null, rounds integer not null,
                hash blob not null, account text unique references accounts on delete cascade, created integer not null) without rowid;
            create index free_logins on logins(created) where account is null;
            create table login_tokens(hash blob primary key, login text not null references logins on delete cascade, ends integer not null) without rowid;
            create index login_tokens_by_login on login_tokens(login, ends);
            create index login_tokens_by_end on login_tokens(ends);
            """,
            """
            create table login_places(login text not null references logins on delete cascade, address blob not null, at integer not null,
                primary key(login, address)) without rowid
            """);
        setup.UserData("meetsLogins", _ => IsOffered);
        setup.SlowWeb("POST", LoginPath.Create, Create);
        setup.SlowWeb("POST", LoginPath.Enter, visit => Enter(visit, Read(visit), CallFailure.Unauthorized));
        setup.Web("POST", LoginPath.Leave, Leave);
        setup.Hourly(() =>
        {
            madeThisHour.Clear();
            paces.Tidy(Server.Now);
            Server.Database.Execute($"delete from login_tokens where ends < {Server.Now}");
            Server.Database.Execute($"delete from logins where account is null and created < {Server.Now - FreeFor}");
        });
    }

    static string KeyOf(string name) => name.ToUpperInvariant();

    static byte[] HashOf(string password, Stored login) =>
        Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), login.Salt, (int)login.Rounds, HashAlgorithmName.SHA256, HashLength);

    static WebReply Refusal(int status, string message, TimeSpan wait = default)
    {
        var seconds = (int)Math.Ceiling(wait.TotalSeconds);
        var reply = WebReply.Json(new LoginRefusal(status, message, seconds), status);
        return seconds > 0 ? reply.With("Retry-After", $"{seconds}") : reply;
    }

    /// <exception cref="CallFailed">The server's key is missing, or the form is wrong.</exception>
    (string Name, string Password) Read(WebVisit visit)
    {
        var request = visit.Body<LoginRequest>();
        Server.Feature<SignIn>().CheckServerKey(request.serverKey);
        return (LoginRules.Name(request.name) ?? throw new CallFailed("This is no name for a login."),
            LoginRules.Password(request.password)
                ?? throw new CallFailed($"A password has {LoginRules.ShortestPassword} to {LoginRules.LongestPassword} characters."));
    }

    /// <summary>An answer can get lost, so whoever creates a login again with its own password has it.</summary>
    SlowReply Create(WebVisit visit)
    {
        var (name, password) = Read(visit);
        if (Find(name) is not null)
            return Enter(visit, (name, password), LoginRefusal.NameTaken);
        if (HasMadeTooMany(visit.Address))
            return TooManyNew();
        var fresh = Nobody with { Salt = RandomNumberGenerator.GetBytes(SaltLength) };
        return SlowReply.After(() => HashOf(password, fresh), hash =>
        {
            if (Find(name) is not null)
                return Create(visit);
            if (HasMadeTooMany(visit.Address))
                return TooManyNew();
            Server.WhenKept(() => madeThisHour[visit.Address] = madeThisHour.GetValueOrDefault(visit.Address) + 1);
            var id = Server.NewId();
            Server.Database.Execute($"""
                insert into logins(id, key, name, salt, rounds, hash, created) values({id}, {KeyOf(name)}, {name}, {fresh.Salt}, {fresh.Rounds}, {hash}, {Server.Now})
                """);
            Remember(id, visit.Address);
            return Grant(id, name);
        }, TooBusy);
    }

    SlowReply Enter(WebVisit visit, (string Name, string Password) typed, int whenWrong)
    {
        // Judging a right password is as much work as judging a wrong one.
        if (!paces.Take(visit.Address, Server.Now))
            return TooBusy();
        var tries = Server.Feature<WrongTries>();
        var known = Find(typed.Name) ?? Nobody;
        var isFamiliar = IsFamiliar(known.Id, visit.Address);
        if (tries.Count(visit.Address, typed.Name, isFamiliar) is { } wait)
            return Refusal(CallFailure.TooMany, "Too many wrong tries.", wait);
        return SlowReply.After(() => HashOf(typed.Password, known), hash =>
        {
            var isRight = CryptographicOperations.FixedTimeEquals(hash, known.Hash);
            if (!isRight || Find(typed.Name)?.Id != known.Id)
                return Refusal(whenWrong, whenWrong == LoginRefusal.NameTaken ? "The name is taken." : "Name or password is wrong.");
            tries.TakeBack(visit.Address, typed.Name, isKnown: true, isFamiliar);
            Remember(known.Id, visit.Address);
            return Grant(known.Id, typed.Name);
        }, () =>
        {
            tries.TakeBack(visit.Address, typed.Name, isKnown: false, isFamiliar);
            return TooBusy();
        }, isFamiliar);
    }

    static byte[] PlaceOf(string login, string address) => Sessions.Hash($"{login}\n{address}");

    bool IsFamiliar(string login, string address) =>
        Server.Database.First<long>($"select 1 from login_places where login = {login} and address = {PlaceOf(login, address)}") == 1;

    void Remember(string login, string address)
    {
        Server.Database.Execute($"insert or replace into login_places values({login}, {PlaceOf(login, address)}, {Server.Now})");
        Server.Database.Execute($"""
            delete from login_places where login = {login} and address in
                (select address from login_places where login = {login} order by at desc limit -1 offset {MostPlaces})
            """);
    }

    static WebReply TooBusy() => Refusal(CallFailure.TooMany, "Too many are signing in at this moment.", TimeSpan.FromSeconds(5));

    WebReply Leave(WebVisit visit)
    {
        Server.Database.Execute($"delete from login_tokens where hash = {Sessions.Hash(visit.Body<LoginLeaving>().token)}");
        return WebReply.JsonText("{}");
    }

    static WebReply TooManyNew() => Refusal(CallFailure.TooMany, "Too many new logins have come from this address.", TimeSpan.FromHours(1));

    bool HasMadeTooMany(string address) =>
        address.Length > 0 && madeThisHour.GetValueOrDefault(address) >= Server.Settings.newAccountsPerHour;

    WebReply Grant(string login, string name)
    {
        var (token, ends) = (System.Buffers.Text.Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(32)), Server.Now + TokenLife);
        Server.Database.Execute($"insert into login_tokens values({Sessions.Hash(token)}, {login}, {ends})");
        // As with sessions, the new one stays, and those that end days later are older.
        Server.Database.Execute($"""
            delete from login_tokens where hash in
                (select hash from login_tokens where login = {login}
                order by hash <> {Sessions.Hash(token)}, ends > {ends.AddDays(1)}, ends desc limit -1 offset {MostTokens})
            """);
        return WebReply.Json(new LoginGrant(token, login, name));
    }

    /// <summary>Using a token gives it new life, which is written once a day.</summary>
    internal string LoginOf(string token)
    {
        var hash = Sessions.Hash(token);
        var (login, ends) = Server.Database.Query<(string, long)>(
            $"select login, ends from login_tokens where hash = {hash} and ends > {Server.Now}").FirstOrDefault();
        if (login is null)
            throw new CallFailed("The login has ended.", CallFailure.Unauthorized);
        var renewed = Server.Now + TokenLife;
        if (renewed.Ticks - ends > TimeSpan.TicksPerDay)
            Server.Database.Execute($"update login_tokens set ends = {renewed} where hash = {hash}");
        return login;
    }

    string? AccountOf(string login) => Server.Database.First<string>($"select account from logins where id = {login}");

    Stored? Find(string name)
    {
        var (id, salt, rounds, hash) = Server.Database
            .Query<(string, byte[], long, byte[])>($"select id, salt, rounds, hash from logins where key = {KeyOf(name)}").FirstOrDefault();
        return id is null ? null : new(id, salt, rounds, hash);
    }

    sealed record Stored(string Id, byte[] Salt, long Rounds, byte[] Hash);
}
