using System.Text.Json.Nodes;
using Harbinet.Account;

namespace Harbinet.Server.Accounts;

/// <summary>An earlier database of this game, from which players bring their things. Nothing is ever written to it.</summary>
sealed class EarlierDatabase : IDisposable
{
    readonly string path;
    readonly Database database;
    readonly bool hasLogins;

    /// <exception cref="ServerStartException">There is no such database.</exception>
    public EarlierDatabase(string path)
    {
        this.path = path;
        try
        {
            database = DatabaseFile.OpenForReading(path);
            _ = database.First<long>($"select count(*) from accounts where id = ''");
            hasLogins = database.First<string>($"select name from sqlite_master where name = 'logins'") is not null;
        }
        catch (Microsoft.Data.Sqlite.SqliteException error)
        {
            throw new ServerStartException($"The settings name {path} as legacyDatabase, but players can't be read from it.", error);
        }
    }

    public string? OwnerOfDevice(string secret) =>
        database.First<string>($"select account from identities where provider = {Identity.Device} and hash = {Sessions.Hash(secret)}");

    public string? OwnerOfLogin(string login) =>
        hasLogins ? database.First<string>($"select account from logins where id = {login}") : null;

    public string? LoginOf(string account) => hasLogins ? database.First<string>($"select id from logins where account = {account}") : null;

    public (string Name, DateTime Created) Account(string id)
    {
        var (name, created) = database.Query<(string, long)>($"select name, created from accounts where id = {id}").Single();
        return (name, new(created, DateTimeKind.Utc));
    }

    public Dictionary<string, long> Balances(string account) =>
        database.Query<(string, long)>($"select currency, amount from balances where account = {account}")
            .ToDictionary(static row => row.Item1, static row => row.Item2);

    public JsonNode? Record(string account, string kind) =>
        database.First<string>($"select json from records where account = {account} and kind = {kind}") is { } json
            ? JsonNode.Parse(json)
            : null;

    /// <summary>The keys of <see cref="Caller.Once"/>, without those of an earlier move.</summary>
    public IEnumerable<JsonNode?> DoneOnce(string account) =>
        database.Query<string>($"select key from done_once where account = {account} and key not like 'moved.%'")
            .Select(static key => (JsonNode?)key);

    public List<(string Id, string Key, string Name, byte[] Salt, long Rounds, byte[] Hash)> Logins() =>
        hasLogins
            ? database.Query<(string, string, string, byte[], long, byte[])>(
                $"select id, key, name, salt, rounds, hash from logins where account is not null")
            : [];

    /// <summary>The last one held the account.</summary>
    public List<string> DevicesOf(string account) =>
        Record(account, nameof(AccountDevices)) is { } devices ? RecordJson.Read<AccountDevices>(devices.ToJsonString()).ids : [];

    /// <summary>The players who have been on a device. It reads all accounts, on a connection of its own.</summary>
    public List<DevicePlayerInfo> PlayersOf(string device, int most)
    {
        using var own = DatabaseFile.OpenForReading(path);
        return own.Query<(string, string)>($"""
                select accounts.id, name from records join accounts on accounts.id = records.account, json_each(records.json, '$.ids')
                where kind = {nameof(AccountDevices)} and json_each.value = {device} limit {most}
                """)
            .ConvertAll(player => new DevicePlayerInfo
            {
                id = player.Item1, displayName = player.Item2, level = 1,
                social = hasLogins && own.First<string>($"select id from logins where account = {player.Item1}") is not null ? "FB" : "",
            });
    }

    public void Dispose() => database.Dispose();
}
