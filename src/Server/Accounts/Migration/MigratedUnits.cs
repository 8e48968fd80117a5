using System.Text.Json.Nodes;
using Harbinet.Account;
using Harbinet.Players;
using Harbinet.Server.Home;
using Harbinet.Server.Store;

namespace Harbinet.Server.Accounts;

/// <summary>A unit of an earlier account on its way through the player's game.</summary>
sealed class MigratedUnit
{
    public string name = "";

    /// <summary>Whose it is.</summary>
    public string account = "";

    [Foundation.Bound(1 << 20)] public string data = "";
    public string signature = "";

    /// <summary>What the signature covers.</summary>
    public string Signed => $"{name}\n{account}\n{data}";
}

/// <summary>What players bring, cut into pieces that arrive each on its own: how it is read there and put in place here.</summary>
static class MigratedUnits
{
    /// <summary>User data that belong to who the player is.</summary>
    static readonly string[] ProfileKeys =
    [
        PlayerKeys.Name, PlayerKeys.Avatar, PlayerKeys.JoinDate, PlayerKeys.JoinVer, PlayerKeys.Division, PlayerKeys.League, PlayerKeys.TableUnlockPoints,
        "matchTutorialDone", FirstSteps.Key,
    ];

    /// <summary>Among the profile's: what the player was given once for life, and must not get again here.</summary>
    const string DoneOnce = "doneOnce";

    static readonly string[] CollectionRecords = ["StoredItems", "OwnStickers", "OwnedEmoji", "PlayerTrophies", "WonAvatars", "TakenGifts"];

    static readonly (string Name, int Priority, Func<EarlierDatabase, string, JsonObject> Read, Action<Caller, JsonObject> Apply)[] Kinds =
    [
        ("profile", 100, ReadProfile, ApplyProfile),
        ("wallet", 50, static (from, id) => [.. from.Balances(id).Select(static held => KeyValuePair.Create(held.Key, (JsonNode?)held.Value))], ApplyWallet),
        ("statistics", 10, static (from, id) => DataOf(from, id, static key => key.StartsWith("stat.", StringComparison.Ordinal)), SetData),
        ("collections", 10, ReadCollections, ApplyCollections),
    ];

    public static MigrationUnit[] All { get; } = [.. Kinds.Select(static kind => new MigrationUnit { name = kind.Name, priority = kind.Priority })];

    public static string? Read(string name, EarlierDatabase from, string account) =>
        Array.Find(Kinds, kind => kind.Name == name).Read is { } read ? read(from, account).ToJsonString() : null;

    public static void Apply(string name, Caller player, string data) => Array.Find(Kinds, kind => kind.Name == name).Apply(player, JsonNode.Parse(data)!.AsObject());

    static JsonObject DataOf(EarlierDatabase from, string account, Func<string, bool> isWanted) =>
        [.. (from.Record(account, "StoredUserData")?["values"]?.AsObject() ?? []).Where(value => isWanted(value.Key))
            .Select(static value => KeyValuePair.Create(value.Key, value.Value?.DeepClone()))];

    static void SetData(Caller player, JsonObject data)
    {
        foreach (var (key, value) in data)
            player.Data.Set(key, value!.GetValue<string>());
    }

    static JsonObject ReadProfile(EarlierDatabase from, string account)
    {
        var data = DataOf(from, account, ProfileKeys.Contains);
        data[DoneOnce] = new JsonArray([.. from.DoneOnce(account)]);
        return data;
    }

    static void ApplyProfile(Caller player, JsonObject data)
    {
        // Before the unlock points, which open what has a welcome.
        foreach (var key in data[DoneOnce]?.AsArray() ?? [])
            player.Once(key!.GetValue<string>());
        data.Remove(DoneOnce);
        SetData(player, data);
        // Whoever was through the lesson there has had what a new player begins with.
        if (player.Data.Flag("matchTutorialDone"))
            player.Record<PurchaseCounts>().counts[StarterPack.Id] = new(1, null, null);
        if (data[PlayerKeys.Name]?.GetValue<string>() is { Length: > 0 } name)
            player.Name = name;
    }

    /// <summary>What every new account gets was given there already.</summary>
    static void ApplyWallet(Caller player, JsonObject balances)
    {
        foreach (var (currency, amount) in balances)
            if (player.Server.Goods.Currencies.TryGetValue(currency, out var kind) && amount!.GetValue<long>() - kind.initialValue is > 0 and var brought)
                player.Wallet.Add(currency, brought, because: "migration");
    }

    static JsonObject ReadCollections(EarlierDatabase from, string account) =>
        [.. CollectionRecords.Select(kind => KeyValuePair.Create(kind, from.Record(account, kind))).Where(static record => record.Value is not null)];

    static void ApplyCollections(Caller player, JsonObject records)
    {
        foreach (var (kind, json) in records)
            player.Server.Database.Execute($"""
                insert into records values({player.Id}, {kind}, {json!.ToJsonString()}) on conflict do update set json = excluded.json
                """);
    }
}
