namespace Harbinet.Server.Configuration;

/// <summary>
/// The configuration objects that games download: those that features make from their catalogue, and those of the files
/// in "configuration/", which map ids to contents and go out as they stand.
/// </summary>
public sealed class RemoteConfiguration : Feature
{
    readonly Dictionary<string, RawConfigObject> objects = [];
    Envelope? manifest;

    internal Envelope Manifest =>
        manifest ??= GameServer.PushOf(PushCode.ConfigManifest, objects.ToDictionary(entry => entry.Key, entry => entry.Value.v));

    /// <summary>For a feature that must act on what the games are told.</summary>
    public T Read<T>(string id) => RecordJson.Read<T>(objects.TryGetValue(id, out var known) ? known.c
        : throw new ServerStartException($"The catalogue lacks the configuration \"{id}\", which the server itself reads."));

    public string VersionOf(string id) => objects[id].v;

    /// <summary>Another content for an object whose dates follow the calendar. Games get it at their next start.</summary>
    public void Renew(string id, object content)
    {
        objects[id] = ObjectOf(id, content);
        manifest = null;
    }

    internal void Add(string id, object content)
    {
        if (id.LastIndexOf('.') < 1 || !objects.TryAdd(id, ObjectOf(id, content)))
            throw new ServerStartException(
                $"The catalogue is wrong at the configuration \"{id}\": it must have the form type.name, and stand only once.");
    }

    protected internal override void SetUp(Setup setup)
    {
        // Last, since a feature may tell more of its currencies.
        setup.Check(() =>
        {
            foreach (var (name, currency) in Server.Goods.Currencies)
                if (!objects.ContainsKey(Goods.CurrencyPrefix + name))
                    Add(Goods.CurrencyPrefix + name, new { currency.maxValue, currency.initialValue });
        });
        // After the store, which comes last, and before any feature renews its own.
        setup.On<ServerStarted>(
            _ => Add(RawConfigObject.Catalogue, objects.Values.Select(static added => added.v).Order(StringComparer.Ordinal).ToArray()),
            order: int.MinValue);
        foreach (var (name, item) in Server.Goods.Items)
            Add(Goods.ItemPrefix + name, item);
        foreach (var file in Server.Catalogue.FilesIn("configuration"))
            foreach (var (id, content) in Server.Catalogue.Read<Dictionary<string, Dictionary<string, object?>>>(file))
                Add(id, content);
    }

    static RawConfigObject ObjectOf(string id, object content)
    {
        var (json, point) = (RecordJson.WriteSet(content), id.LastIndexOf('.'));
        return new() { t = id[..point], n = id[(point + 1)..], i = id, v = RawConfigObject.VersionOf(id, json), c = json };
    }

    [Call("readConfigObjects")]
    ReadConfigObjectsResponse Download(Caller _, ReadConfigObjectsRequest request) =>
        new() { objects = [.. request.configIds.Distinct().Where(objects.ContainsKey).Select(id => objects[id])] };
}

public static class ConfigurationSetup
{
    /// <summary>Delivers a configuration object; a single section is named "default".</summary>
    public static void Config(this Setup setup, string type, string name, object content) =>
        setup.Feature<RemoteConfiguration>().Add($"{type}.{name}", content);

    /// <summary>
    /// For what games are told in other ways. Only its version counts here: it lets those that are open know of a change.
    /// </summary>
    public static void Version(this Setup setup, string name, object content) => setup.Config("version", name, content);
}
