using System.Security.Cryptography;

namespace Harbinet.Server.Accounts;

/// <summary>Finds an account by an identity, makes new ones, and links further identities to them.</summary>
public sealed class SignIn : Feature
{
    internal const int Conflict = 409;

    const int MostIdentities = 16;

    readonly Dictionary<string, int> madeThisHour = [];

    /// <summary>A new guest with the catalogue's first balances, and as yet no way to sign in.</summary>
    /// <param name="keptId">The one that the player had elsewhere.</param>
    public Caller CreateAccount(string? keptId = null)
    {
        var (id, number) = (keptId ?? Server.NewId(), Server.Chance.Next(1_000_000, 10_000_000));
        Server.Database.Execute($"insert into accounts values({id}, {Caller.GuestNameOf(number)}, {number}, {Server.Now})");
        var player = Server.Player(id);
        foreach (var (name, currency) in Server.Goods.Currencies.Where(entry => entry.Value.initialValue > 0))
            player.Wallet.Add(name, currency.initialValue, because: "newAccount");
        Server.Raise(new AccountCreated(player));
        return player;
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("identities", """
            create table identities(provider text not null, hash blob not null, account text not null references accounts on delete cascade,
                primary key(provider, hash)) without rowid;
            create index identities_by_account on identities(account);
            """);
        setup.UserData("isDev", player => player.IsDeveloper);
        setup.Web("POST", WebPath.SignIn, Enter);
        setup.Hourly(madeThisHour.Clear);
    }

    /// <exception cref="CallFailed">The settings name a key, and this is another.</exception>
    internal void CheckServerKey(string told)
    {
        if (Server.Settings.serverKey is [_, ..] key && !CryptographicOperations.FixedTimeEquals(Sessions.Hash(key), Sessions.Hash(told)))
            throw new CallFailed("This server needs its key.", CallFailure.Forbidden);
    }

    internal string[] ProvidersOf(Caller player) =>
    [
        .. Server.Database.Query<string>($"select provider from identities where account = {player.Id}"),
        .. Server.Feature<Logins>().HasLogin(player) ? [Identity.Login] : Array.Empty<string>(),
        .. Server.Feature<AccountCodes>().EndingFor(player).Length > 0 ? [Identity.Code] : Array.Empty<string>(),
    ];

    /// <param name="name">A login's id, or the name by which <see cref="EarlierAccounts"/> know a device.</param>
    internal bool IsLinked(Caller player, string provider, string name) => provider == Identity.Login
        ? Server.Feature<Logins>().IsOf(player, name)
        : Server.Database.Query<string>($"select lower(hex(hash)) from identities where account = {player.Id} and provider = {provider}")
            .Exists(hash => hash.StartsWith(name, StringComparison.Ordinal));

    /// <summary>No device finds the account again by itself.</summary>
    internal void ForgetDevices(Caller player) =>
        Server.Database.Execute($"delete from identities where account = {player.Id} and provider = {Identity.Device}");

    static byte[] HashOf(Identity identity) => identity.secret.Length is >= 32 and <= 512
        ? Sessions.Hash(identity.secret)
        : throw new CallFailed("A device's secret has 32 to 512 characters.");

    WebReply Enter(WebVisit visit)
    {
        var request = visit.Body<SignInRequest>();
        CheckServerKey(request.serverKey);
        return request.identity?.provider == Identity.Code
            ? EnterWithCode(request.identity.secret, visit.Address)
            : WebReply.Json(Enter(request, visit.Address));
    }

    /// <summary>A wrong code must stay counted, so this doesn't throw.</summary>
    WebReply EnterWithCode(string code, string address)
    {
        var tries = Server.Feature<WrongTries>();
        if (tries.Count(address, null) is not null)
            return WebReply.Failure(CallFailure.TooMany, "Too many wrong tries.");
        if (Server.Feature<AccountCodes>().Use(code) is not { } owner)
            return WebReply.Failure(CallFailure.Unauthorized, "This code leads to no account.");
        tries.TakeBack(address, null, isKnown: true);
        return WebReply.Json(Server.Feature<Sessions>().Begin(owner, created: false));
    }

    SessionGrant Enter(SignInRequest request, string address)
    {
        if (OwnerOf(request.identity) is { } known)
            return Server.Feature<Sessions>().Begin(Server.Player(known), created: false);
        if (!request.create)
            throw new CallFailed("User account not found.", CallFailure.NotFound);

        if (address.Length > 0)
        {
            var made = madeThisHour.GetValueOrDefault(address);
            if (made >= Server.Settings.newAccountsPerHour)
                throw new CallFailed("Too many new players have come from this address. Try again in an hour.", CallFailure.TooMany);
            Server.WhenKept(() => madeThisHour[address] = made + 1);
        }

        var player = CreateAccount(
            request.identity.provider == Identity.Earlier ? Server.Feature<Migration>().IdFor(request.identity.secret) : null);
        Link(player, request.identity);
        return Server.Feature<Sessions>().Begin(player, created: true);
    }

    [Call(AccountCall.Link)]
    void Link(Caller player, Identity identity)
    {
        if (identity.provider == Identity.Login)
        {
            Server.Feature<Logins>().Link(player, identity.secret);
            return;
        }

        if (identity.provider == Identity.Earlier)
        {
            Server.Feature<Migration>().Bind(player, identity.secret);
            return;
        }

        var owner = OwnerOf(identity);
        if (owner is null && ProvidersOf(player).Length >= MostIdentities)
            throw new CallFailed($"An account has at most {MostIdentities} ways to sign in.", Conflict);
        if (owner is null)
            Server.Database.Execute($"insert into identities values({identity.provider}, {HashOf(identity)}, {player.Id})");
        else if (owner != player.Id)
            throw new CallFailed("This identity belongs to another account.", Conflict);
    }

    [Call(AccountCall.Unlink)]
    void Unlink(Caller player, Identity identity)
    {
        if (identity.provider != Identity.Device)
            throw new CallFailed("Only devices can leave an account.");
        Server.Database.Execute(
            $"delete from identities where provider = {identity.provider} and hash = {HashOf(identity)} and account = {player.Id}");
        if (ProvidersOf(player).Length == 0)
            throw new CallFailed("An account keeps at least one way to sign in.", CallFailure.Forbidden);
    }

    string? OwnerOf(Identity? identity) => identity switch
    {
        { provider: Identity.Device } => Server.Database.First<string>(
            $"select account from identities where hash = {HashOf(identity)} and provider = {identity.provider}"),
        { provider: Identity.Earlier } => Server.Feature<Migration>().OwnerOf(identity.secret),
        { provider: Identity.Login } => Server.Feature<Logins>().OwnerOf(identity.secret),
        _ => throw new CallFailed("This server knows no such way to sign in."),
    };
}
