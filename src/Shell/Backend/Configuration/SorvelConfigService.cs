using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>
/// Brings each configuration object in the manifest's version: from this run, from the cache on disk, or from the server.
/// </summary>
public sealed class SorvelConfigService : ISorvelConfig, IDisposable
{
    public const int CONFIG_NOTIFICATION_CODE = PushCode.ConfigManifest;

    /// <summary>All in one answer would take a slow line longer than a call waits. What has come is kept when the line breaks.</summary>
    const int MostAtOnce = 100;

    readonly ISorvelClient _client;
    readonly IConfigCache _persistentCache;
    readonly DefaultConfigCache? ownCache;
    readonly Dictionary<string, ConfigObject> _sessionCache = [];
    readonly ConfigDownloadQueue _downloadQueue;
    TaskCompletionSource<ConfigManifest> _loadManifest = new();
    ISorvelSocket? socket;
    string _currentManifestUser = "";

    public SorvelConfigService(ISorvelClient client, IConfigCache? persistentCache = null, Settings? settings = null)
    {
        settings ??= new();
        _client = client;
        _persistentCache = persistentCache ?? (ownCache = new());
        _downloadQueue =
            new(client, settings.ReadConfigObjectsRpcName, TimeSpan.FromMilliseconds(settings.DownloadDelayMillis), TransformAndCache);
        client.SessionChanged += OnSessionChanged;
        if (client.CurrentSession is { } session)
            OnSessionChanged(session);
    }

    public sealed record Settings(string ReadConfigObjectsRpcName = "readConfigObjects", int DownloadDelayMillis = 10);

    public IReadOnlyDictionary<string, ConfigObject> SessionCache => _sessionCache;

    public bool IsOutdated { get; private set; }

    ConfigManifest Manifest => _loadManifest.Task.IsCompletedSuccessfully
        ? _loadManifest.Task.Result
        : throw new InvalidOperationException("Attempting to use Config sync API before the manifest has finished loading");

    public void Dispose()
    {
        _client.SessionChanged -= OnSessionChanged;
        socket?.ReceivedNotification -= OnNotification;
        _loadManifest.TrySetCanceled();
        _downloadQueue.Dispose();
        ownCache?.Dispose();
    }

    public Task<ConfigManifest> GetManifest() => _loadManifest.Task;

    public async Task<T> GetConfig<T>(string nameOrId) where T : ConfigObject =>
        (T)await GetConfig(ConfigUtils.NormalizeConfigId<T>(nameOrId));

    public async Task<List<T>> GetConfigsOfType<T>(params IReadOnlyCollection<string> namesOrIds) where T : ConfigObject =>
        [.. (await GetConfigsOfType(ConfigTypeRegistry.GetConfigType<T>(), namesOrIds)).Cast<T>()];

    public Task<List<IConfigObject>> GetAllConfigs() =>
        Load(static manifest =>
            manifest.GetAllConfigIds().Where(static id => ConfigTypeRegistry.IsClassKnown(ConfigUtils.GetConfigTypeFromId(id))));

    public Task<List<IConfigObject>> GetConfigsByTag(params IReadOnlyCollection<string> tags) => Load(manifest => IdsByTag(manifest, tags));

    public async Task<IConfigObject> GetConfig(string configId) =>
        await GetConfig(ConfigUtils.GetConfigTypeFromId(configId), ConfigUtils.GetConfigNameFromId(configId));

    public async Task<IConfigObject> GetConfig(string configType, string name) =>
        (await GetConfigsOfType(configType, name)).Find(config => config.ConfigType == configType && config.ConfigName == name)
        ?? throw new ConfigNotFoundException(ConfigUtils.GetConfigId(configType, name));

    public Task<List<IConfigObject>> GetConfigsOfType(string configType, params IReadOnlyCollection<string> namesOrIds) =>
        Load(manifest => IdsOfType(manifest, configType, namesOrIds));

    public T? GetCachedConfig<T>(string nameOrId) where T : ConfigObject => (T?)GetCachedConfig(ConfigUtils.NormalizeConfigId<T>(nameOrId));

    public List<T> GetCachedConfigsOfType<T>(params IReadOnlyCollection<string> namesOrIds) where T : ConfigObject =>
        [.. GetCachedConfigsOfType(ConfigTypeRegistry.GetConfigType<T>(), namesOrIds).Cast<T>()];

    public List<IConfigObject> GetAllCachedConfigs() => [.. _sessionCache.Values];

    public List<IConfigObject> GetCachedConfigsByTag(params IReadOnlyCollection<string> tags) => Cached(Manifest, IdsByTag(Manifest, tags));

    public IConfigObject? GetCachedConfig(string configId) =>
        GetCachedConfig(ConfigUtils.GetConfigTypeFromId(configId), ConfigUtils.GetConfigNameFromId(configId));

    public IConfigObject? GetCachedConfig(string configType, string name) => GetCachedConfigsOfType(configType, name).FirstOrDefault();

    public List<IConfigObject> GetCachedConfigsOfType(string configType, params IReadOnlyCollection<string> namesOrIds) =>
        Cached(Manifest, IdsOfType(Manifest, configType, namesOrIds));

    static IEnumerable<string> IdsByTag(ConfigManifest manifest, IEnumerable<string> tags) =>
        tags.SelectMany(ConfigTypeRegistry.GetConfigTypesByTag).SelectMany(manifest.GetConfigIdsForType);

    static IEnumerable<string> IdsOfType(ConfigManifest manifest, string configType, IReadOnlyCollection<string> namesOrIds) =>
        namesOrIds.Count == 0
            ? manifest.GetConfigIdsForType(configType)
            : namesOrIds.Select(name => ConfigUtils.NormalizeConfigId(configType, name));

    /// <summary>In the order of the ids, wherever each came from: a list section must not change with what was cached.</summary>
    async Task<List<IConfigObject>> Load(Func<ConfigManifest, IEnumerable<string>> choose)
    {
        var manifest = await GetManifest();
        string[] ids = [.. choose(manifest).Distinct()];
        var found = new Dictionary<string, IConfigObject>();
        foreach (var some in ids.Chunk(MostAtOnce))
        {
            foreach (var config in Cached(manifest, some))
                found[config.ConfigId] = config;
            foreach (var config in await _downloadQueue.Enqueue(some.Except(found.Keys)))
            {
                if (config.ConfigVersion != manifest.GetVersion(config.ConfigId))
                    manifest.UpdateConfigVersion(config.ConfigId, config.ConfigVersion);
                found[config.ConfigId] = config;
            }
        }

        return [.. ids.Where(found.ContainsKey).Select(id => found[id])];
    }

    List<IConfigObject> Cached(ConfigManifest manifest, IEnumerable<string> ids) =>
        [.. ids.Distinct().Select(id => Cached(manifest, id)).OfType<IConfigObject>()];

    ConfigObject? Cached(ConfigManifest manifest, string id)
    {
        if (!manifest.TryGetVersion(id, out var version))
            throw new ConfigNotFoundException(id);
        if (_sessionCache.TryGetValue(id, out var held) && held.ConfigVersion == version)
        {
            Log.Info($"Loaded {id} from session cache");
            return held;
        }

        // What was damaged there, or kept while somebody spoke in the server's place, is downloaded anew.
        if (!_persistentCache.TryGet(version, out var content) || RawConfigObject.VersionOf(id, content) != version)
            return null;
        var (type, name) = ConfigUtils.DestructureConfigId(id);
        Log.Info($"Loaded {id} from persistent cache");
        return Build(new() { t = type, n = name, i = id, v = version, c = content });
    }

    /// <summary>What can't be read isn't kept, or it would fail every later start without a download.</summary>
    ConfigObject TransformAndCache(RawConfigObject raw)
    {
        var config = Build(raw);
        _persistentCache.Set(raw.v, raw.c);
        return config;
    }

    ConfigObject Build(RawConfigObject raw)
    {
        var config = ConfigTypeRegistry.GetConfigClassInstance(raw.t);
        RecordJson.ReadInto(raw.c, config);
        config.SetMetadata(raw.t, raw.n, raw.i, raw.v);
        return _sessionCache[raw.i] = config;
    }

    void OnSessionChanged(Session session)
    {
        if (session.UserId != _currentManifestUser)
            WaitForManifest(session.UserId).Forget();
    }

    async Task WaitForManifest(string userId)
    {
        _currentManifestUser = userId;
        if (socket is not null)
        {
            var former = _loadManifest;
            _loadManifest = new();
            former.TrySetCanceled();
            return;
        }

        socket = await _client.NewSocket();
        socket.ReceivedNotification += OnNotification;
    }

    /// <summary>Only a player's first manifest counts: the sections must not change under a running game.</summary>
    void OnNotification(SorvelNotification notification)
    {
        if (notification.Code != CONFIG_NOTIFICATION_CODE)
            return;
        try
        {
            var versions = RecordJson.Read<Dictionary<string, string>>(notification.Content);
            if (_loadManifest.Task.IsCompletedSuccessfully)
                IsOutdated = !Manifest.HasCatalogueOf(versions);
            else
                _loadManifest.TrySetResult(new(versions));
        }
        catch (Exception error)
        {
            _loadManifest.TrySetException(error);
        }
    }
}
