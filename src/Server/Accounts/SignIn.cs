using System.Security.Cryptography;

namespace Harbinet.Server.Accounts;

/// <summary>Finds an account by an identity, makes new ones, and links further identities to them.</summary>
public sealed class SignIn : Feature
{
    const int Conflict = 409;
    const int MostIdentities = 16;

    readonly Dictionary<string, int> madeThisHour = [];

    /// <summary>A new guest with the catalogue's first balances, and as yet no way to sign in.</summary>
    public Caller CreateAccount()
    {
        var (id, number) = (Server.NewId(), Server.Chance.Next(1_000_000, 10_000_000));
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
        setup.Web("POST", WebPath.SignIn, visit => WebReply.Json(Enter(visit.Body<SignInRequest>(), visit.Address)));
        setup.Hourly(madeThisHour.Clear);
    }

    internal string[] ProvidersOf(Caller player) => [.. Server.Database.Query<string>($"select provider from identities where account = {player.Id}")];

    static byte[] HashOf(Identity? identity) => identity switch
    {
        { provider: Identity.Device, secret.Length: >= 32 and <= 512 } => Sessions.Hash(identity.secret),
        { provider: Identity.Device } => throw new CallFailed("A device's secret has 32 to 512 characters."),
        _ => throw new CallFailed("This server signs in devices only."),
    };

    SessionGrant Enter(SignInRequest request, string address)
    {
        if (Server.Settings.serverKey is [_, ..] key && !CryptographicOperations.FixedTimeEquals(Sessions.Hash(key), Sessions.Hash(request.serverKey)))
            throw new CallFailed("This server needs its key.", CallFailure.Forbidden);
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

        var player = CreateAccount();
        Link(player, request.identity);
        return Server.Feature<Sessions>().Begin(player, created: true);
    }

    [Call(AccountCall.Link)]
    void Link(Caller player, Identity identity)
    {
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
        Server.Database.Execute($"delete from identities where provider = {identity.provider} and hash = {HashOf(identity)} and account = {player.Id}");
        if (ProvidersOf(player).Length == 0)
            throw new CallFailed("An account keeps at least one way to sign in.", CallFailure.Forbidden);
    }

    string? OwnerOf(Identity? identity) =>
        Server.Database.First<string>($"select account from identities where hash = {HashOf(identity)} and provider = {identity!.provider}");
}
