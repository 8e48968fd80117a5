using System.Text.Json;
using System.Text.Json.Nodes;
using Harbinet.Account;
using Harbinet.FTUE;
using Harbinet.Players;
using Harbinet.Server.Home;
using Harbinet.Server.Store;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Accounts;

/// <summary>A unit of an earlier account on its way through the player's game.</summary>
sealed class MigratedUnit
{
    public string name = "";

    /// <summary>The id of the earlier account.</summary>
    public string account = "";

    [Foundation.Bound(1 << 20)] public string data = "";
    public string signature = "";

    /// <summary>What the signature covers.</summary>
    public string Signed => $"{name}\n{account}\n{data}";
}

/// <summary>What players bring, cut into pieces that arrive each on its own: how it is read there and put in place here.</summary>
static class MigratedUnits
{
    /// <summary>The user data in the profile's unit.</summary>
    static readonly string[] ProfileKeys =
    [
        PlayerKeys.Name, PlayerKeys.Avatar, PlayerKeys.JoinDate, PlayerKeys.JoinVer, PlayerKeys.Division,
        PlayerKeys.League, PlayerKeys.TableUnlockPoints, "matchTutorialDone", FirstSteps.Key,
    ];

    /// <summary>A key in the profile's unit: what the player was given once for life, and must not get again here.</summary>
    const string DoneOnce = "doneOnce";

    /// <summary>Another such key: what was bought there. The chests of tables count, which go with the unlock points.</summary>
    const string Bought = "bought";

    const string Items = "StoredItems";

    static readonly string[] CollectionRecords = [Items, "OwnStickers", "OwnedEmoji", "PlayerTrophies", "WonAvatars", "TakenGifts"];

    static readonly (string Name, int Priority, Func<EarlierDatabase, string, JsonObject> Read, Action<Caller, JsonObject> Apply)[] Kinds =
    [
        ("profile", 100, ReadProfile, ApplyProfile),
        ("wallet", 50,
            static (from, id) => [.. from.Balances(id).Select(static held => KeyValuePair.Create(held.Key, (JsonNode?)held.Value))],
            ApplyWallet),
        ("statistics", 10,
            static (from, id) => DataOf(from, id, static key => key.StartsWith(PlayerKeys.Total, StringComparison.Ordinal)),
            ApplyStatistics),
        ("collections", 10, ReadCollections, ApplyCollections),
    ];

    public static MigrationUnit[] All { get; } =
        [.. Kinds.Select(static kind => new MigrationUnit { name = kind.Name, priority = kind.Priority })];

    public static string? Read(string name, EarlierDatabase from, string account) =>
        Array.Find(Kinds, kind => kind.Name == name).Read is { } read ? read(from, account).ToJsonString() : null;

    public static void Apply(string name, Caller player, string data) =>
        Array.Find(Kinds, kind => kind.Name == name).Apply(player, JsonNode.Parse(data)!.AsObject());

    static JsonObject DataOf(EarlierDatabase from, string account, Func<string, bool> isWanted) =>
        [.. (from.Record(account, "StoredUserData")?["values"]?.AsObject() ?? []).Where(value => isWanted(value.Key))
            .Select(static value => KeyValuePair.Create(value.Key, value.Value?.DeepClone()))];

    /// <summary>Of two figures the higher one holds: the player may have been here before the server was told of the earlier one.</summary>
    static void SetData(Caller player, JsonObject data)
    {
        foreach (var (key, value) in data)
            if (value!.GetValue<string>() is var brought && !(long.TryParse(brought, out var figure) && figure < player.Data.Number(key)))
                player.Data.Set(key, brought);
    }

    static JsonObject ReadProfile(EarlierDatabase from, string account)
    {
        var data = DataOf(from, account, ProfileKeys.Contains);
        data[DoneOnce] = new JsonArray([.. from.DoneOnce(account)]);
        data[Bought] = from.Record(account, nameof(PurchaseCounts))?["counts"]?.DeepClone();
        return data;
    }

    static void ApplyProfile(Caller player, JsonObject data)
    {
        // This comes before the unlock points are set, since these open features that give a welcome once.
        foreach (var key in data[DoneOnce]?.AsArray() ?? [])
            player.Once(key!.GetValue<string>());
        foreach (var chest in player.Server.Feature<TableCatalogue>().File.chests.Where(chest => data[Bought]?[chest.id] is not null))
            player.Record<PurchaseCounts>().counts[chest.id] = new(1, null, null);
        data.Remove(DoneOnce);
        data.Remove(Bought);
        // First steps that were done here don't begin again, with their prizes.
        if (data[FirstSteps.Key]?.GetValue<string>() is { } steps
            && CountOpen(RecordJson.Read<FTUEProgression[]>(steps)) > CountOpen(FirstSteps.Of(player)))
            data.Remove(FirstSteps.Key);
        SetData(player, data);
        // Whoever was through the lesson there has had what a new player begins with.
        if (player.Data.Flag("matchTutorialDone"))
            player.Record<PurchaseCounts>().counts[StarterPack.Id] = new(1, null, null);
        if (data[PlayerKeys.Name]?.GetValue<string>() is { Length: > 0 } name)
            player.Name = name;
    }

    static int CountOpen(FTUEProgression[] steps) => steps.Count(static step => !step.completed);

    /// <summary>What every new account gets was given there already.</summary>
    static void ApplyWallet(Caller player, JsonObject balances)
    {
        foreach (var (currency, amount) in balances)
            if (player.Server.Goods.Currencies.TryGetValue(currency, out var kind)
                && amount!.GetValue<long>() - kind.initialValue is > 0 and var brought)
                player.Wallet.Add(currency, brought, because: "migration");
    }

    /// <summary>
    /// What was played here before counts as well. The month's own counts begin anew: those from there may be of a former month.
    /// </summary>
    static void ApplyStatistics(Caller player, JsonObject data)
    {
        foreach (var (key, value) in data)
            if (long.TryParse(value!.GetValue<string>(), out var brought) && player.Data.Number(key) is var own)
                player.Data.Set(key, key == PlayerKeys.TotalMaxCoins ? Math.Max(brought, own) : brought + own);
    }

    static JsonObject ReadCollections(EarlierDatabase from, string account) =>
        [.. CollectionRecords.Select(kind => KeyValuePair.Create(kind, from.Record(account, kind)))
            .Where(static record => record.Value is not null)];

    static void ApplyCollections(Caller player, JsonObject records)
    {
        foreach (var (kind, brought) in records)
        {
            if (kind == Items)
            {
                player.Wallet.Items.TakeIn(brought!.ToJsonString());
                continue;
            }

            var own = player.Server.Database.First<string>($"select json from records where account = {player.Id} and kind = {kind}");
            var json = Join(brought, own is null ? null : JsonNode.Parse(own))!.ToJsonString();
            player.Server.Database.Execute(
                $"insert into records values({player.Id}, {kind}, {json}) on conflict do update set json = excluded.json");
        }
    }

    /// <summary>
    /// What was collected there, and what the player has collected here before. Of two numbers the higher one holds, and whatever was done
    /// in one place is done: an album's prize is paid once.
    /// </summary>
    static JsonNode? Join(JsonNode? brought, JsonNode? own) => (brought, own) switch
    {
        // Of two editions of an album, the later one is kept. An empty one here always gives way: the next look pays for the other if that
        // is full.
        (JsonObject some, JsonObject more) when (int?)some["edition"] != (int?)more["edition"] =>
            ((int?)some["edition"] > (int?)more["edition"] || more["stickers"] is JsonObject { Count: 0 } ? some : more).DeepClone(),
        (JsonObject some, JsonObject more) => new JsonObject(
            some.Concat(more).Select(static entry => entry.Key).Distinct()
                .Select(key => KeyValuePair.Create(key, Join(some[key], more[key])))),
        (JsonArray some, JsonArray more) => new JsonArray(
            [.. some.Concat(more.Where(one => !some.Any(other => JsonNode.DeepEquals(one, other))))
                .Select(static one => one?.DeepClone())]),
        (JsonValue some, JsonValue more) when more.GetValueKind() == JsonValueKind.True
            || more.GetValueKind() == JsonValueKind.Number && (double)some < (double)more => more.DeepClone(),
        _ => (brought ?? own)?.DeepClone(),
    };
}
