using Harbinet.Account;

namespace Harbinet.Server.Accounts;

/// <summary>
/// Takes players over from an earlier database, if the settings name one; its addresses are in <see cref="EarlierAccounts"/>. Without one
/// everybody counts as moved.
/// </summary>
sealed class Migration : Feature
{
    /// <summary>The user datum with the id that the player had there.</summary>
    public const string EarlierId = "gamaserinId";

    const int Limit = 2;
    const int MostPlayers = 50;

    static readonly TimeSpan LoginLife = TimeSpan.FromHours(1);

    public EarlierDatabase? Earlier { get; private set; }

    public MigrationSigner Signer { get; private set; } = null!;

    /// <summary>The player who holds the earlier account here.</summary>
    /// <exception cref="CallFailed">The proof is worth nothing.</exception>
    public string? OwnerOf(string token) => HolderOf(Require(token).id);

    /// <summary>A player made for an earlier account keeps its id.</summary>
    public string IdFor(string token) => Require(token).id;

    /// <exception cref="CallFailed">The earlier account is somebody else's, or the player has another.</exception>
    public void Bind(Caller player, string token)
    {
        var id = Require(token).id;
        if (HolderOf(id) is { } holder && holder != player.Id || player.Data.Text(EarlierId) is { Length: > 0 } other && other != id)
            throw new CallFailed("This earlier account belongs to another player.", SignIn.Conflict);
        Server.Database.Execute($"insert into moved_players values({Sessions.Hash(id)}, {player.Id}) on conflict do nothing");
        player.Data.Set(EarlierId, id);
        player.Record<MovedPlayer>().isDone = false;
    }

    /// <summary>The earlier account leads nobody here any more: a device that was lost there is still known there.</summary>
    public void Close(Caller player) => Server.Database.Execute($"update moved_players set account = null where account = {player.Id}");

    /// <summary>Whoever was erased here doesn't come back from there, and neither does a lost device.</summary>
    public bool IsGone(string earlierId) =>
        Server.Database.First<long>($"select 1 from moved_players where account is null and earlier = {Sessions.Hash(earlierId)}") == 1;

    public string NewLogin(string earlierId, string authType, string socialId) =>
        new EarlierLogin { id = earlierId, authType = authType, socialId = socialId, ends = Server.Now + LoginLife }.ToToken(Signer);

    public EarlierLogin Require(string? token) =>
        Earlier is not null && EarlierLogin.Of(token, Signer, Server.Now) is { } login && !IsGone(login.id)
            ? login
            : throw new CallFailed("This login to the earlier backend has ended.", CallFailure.Unauthorized);

    public bool IsMoved(string earlierId) => HolderOf(earlierId) is { } holder && Server.Player(holder).Record<MovedPlayer>().isDone;

    protected internal override void SetUp(Setup setup)
    {
        // The earlier id is kept as a hash, since it must outlast the player without naming anybody.
        setup.Tables("migration", """
            create table moved_players(earlier blob primary key, account text references accounts on delete set null) without rowid;
            create index moved_players_by_account on moved_players(account);
            create table migration_key(secret blob not null);
            """);
        setup.UserData(EarlierId, "");
        setup.On<ServerStarted>(_ => Open());
    }

    void Open()
    {
        if (Server.Settings.legacyDatabase is not { Length: > 0 } path)
            return;
        Earlier?.Dispose();
        Earlier = new(path);
        var key = Server.Database.Query<ValueTuple<byte[]>>($"select secret from migration_key").FirstOrDefault().Item1;
        if (key is null)
        {
            key = System.Security.Cryptography.RandomNumberGenerator.GetBytes(32);
            Server.Database.Execute($"insert into migration_key values({key})");
            // Once: players find their logins here, and those who never come take no room that matters.
            foreach (var (id, name, shown, salt, rounds, hash) in Earlier.Logins())
                Server.Database.Execute($"""
                    insert or ignore into logins(id, key, name, salt, rounds, hash, created) values({id}, {name}, {shown}, {salt}, {rounds}, {hash}, {DateTime.MaxValue})
                    """);
        }

        Signer = new(key);
    }

    string? HolderOf(string earlierId) =>
        Server.Database.First<string>($"select account from moved_players where earlier = {Sessions.Hash(earlierId)}");

    [Call(MigrationCall.GetStatus)]
    MigrationStatus GetStatus(Caller player, SignedAuthentications logins)
    {
        if (Earlier is null)
            return new() { migrated = true };
        var moved = player.Record<MovedPlayer>();
        var status = new MigrationStatus
        {
            config = new()
            {
                allUnits = MigratedUnits.All, maxParallelDownloads = Limit, maxParallelUploads = Limit,
                maxRetryDownloads = Limit, maxRetryUploads = Limit,
            },
            migrated = moved.isDone, unitsMigrated = [.. moved.units],
            migratedNumber = moved.units.Count, gsUserId = player.Data.Text(EarlierId),
        };
        if (string.IsNullOrEmpty(logins.authenticationsJson))
            return status;
        if (!Signer.IsGood("logins", logins.authenticationsJson, logins.signature)
            || RecordJson.Read<EarlierLogin>(logins.authenticationsJson) is not { } login
            || login.ends <= Server.Now || login.id != status.gsUserId)
            throw new CallFailed("These logins are not the player's.", CallFailure.Forbidden);

        status.expectedAuthentications = [.. ExpectedOf(login, moved.isDone).Select(entry => new ExpectedAuthMethod
        {
            authType = entry.Type, socialId = entry.Id, connected = Server.Feature<SignIn>().IsLinked(player, entry.Type, entry.Id),
        })];
        status.totalAuths = status.expectedAuthentications.Length;
        return status;
    }

    /// <summary>The login that led here and, for as long as the player is moving, the account's name and password.</summary>
    IEnumerable<(string Type, string Id)> ExpectedOf(EarlierLogin login, bool isDone)
    {
        yield return (login.authType, login.socialId);
        if (!isDone && login.authType != Identity.Login && Earlier!.LoginOf(login.id) is { } own)
            yield return (Identity.Login, own);
    }

    /// <summary>An upload that took too long comes again, so each unit counts once for ever.</summary>
    [Call(MigrationCall.UploadUnit)]
    void Upload(Caller player, MigratedUnit unit)
    {
        if (Earlier is null || unit.account != player.Data.Text(EarlierId) || !Signer.IsGood("unit", unit.Signed, unit.signature))
            throw new CallFailed("This unit is not the player's.", CallFailure.Forbidden);
        if (!player.Once("moved." + unit.name))
            return;
        MigratedUnits.Apply(unit.name, player, unit.data);
        player.Record<MovedPlayer>().units.Add(unit.name);
    }

    [Call(MigrationCall.SetMigrated)]
    void SetMigrated(Caller player)
    {
        if (Earlier is null)
            return;
        var moved = player.Record<MovedPlayer>();
        if (player.Data.Text(EarlierId).Length > 0 && moved.units.Count < MigratedUnits.All.Length)
            throw new CallFailed("Not all of the player's things have arrived.", SignIn.Conflict);
        moved.isDone = true;
    }

    /// <summary>A device's id is a claim, so only the one that holds the player may ask.</summary>
    [Call(MigrationCall.GetDevicePlayers)]
    object GetDevicePlayers(Caller player, GetDevicePlayersRequest request)
    {
        if (Earlier is not { } earlier)
            return new GetDevicePlayersResponse { players = [] };
        // Right after a move, the game hasn't told this server yet on which device it is.
        var devices = player.Record<AccountDevices>().ids is [_, ..] known ? known : earlier.DevicesOf(player.Data.Text(EarlierId));
        if (request.deviceId is not { Length: > 0 } device || devices.LastOrDefault() != device)
            throw new Refusal("notYourDevice");
        return Search.For(_ => earlier.PlayersOf(device, MostPlayers), (_, found) =>
        {
            foreach (var other in found)
                other.migrated = IsMoved(other.id!);
            return new GetDevicePlayersResponse
            {
                players = [.. found.Where(other => !IsGone(other.id!) && (request.includeMigrated || !other.migrated))]
            };
        });
    }
}

sealed class MovedPlayer
{
    public bool isDone;
    public List<string> units = [];
}
