namespace Harbinet.Backend;

/// <summary>
/// The server's configuration. Loading waits for the manifest and downloads what no cache holds; the cached forms answer at
/// once, and fail before the manifest is there. Where no name is given, all objects of the type are meant.
/// </summary>
public interface ISorvelConfig
{
    Task<ConfigManifest> GetManifest();

    /// <summary>The server was started with another catalogue than the one with which this run began.</summary>
    bool IsOutdated { get; }

    Task<T> GetConfig<T>(string nameOrId) where T : ConfigObject;

    Task<List<T>> GetConfigsOfType<T>(params IReadOnlyCollection<string> namesOrIds) where T : ConfigObject;

    /// <summary>All for which the game has a class.</summary>
    Task<List<IConfigObject>> GetAllConfigs();

    Task<List<IConfigObject>> GetConfigsByTag(params IReadOnlyCollection<string> tags);

    Task<IConfigObject> GetConfig(string configId);

    Task<IConfigObject> GetConfig(string configType, string name);

    Task<List<IConfigObject>> GetConfigsOfType(string configType, params IReadOnlyCollection<string> namesOrIds);

    T? GetCachedConfig<T>(string nameOrId) where T : ConfigObject;

    List<T> GetCachedConfigsOfType<T>(params IReadOnlyCollection<string> namesOrIds) where T : ConfigObject;

    /// <summary>All that were loaded in this run; needs no manifest.</summary>
    List<IConfigObject> GetAllCachedConfigs();

    List<IConfigObject> GetCachedConfigsByTag(params IReadOnlyCollection<string> tags);

    IConfigObject? GetCachedConfig(string configId);

    IConfigObject? GetCachedConfig(string configType, string name);

    List<IConfigObject> GetCachedConfigsOfType(string configType, params IReadOnlyCollection<string> namesOrIds);
}

public sealed class SorvelConfigServiceProvider : LazyScriptableService<ISorvelConfig>
{
    public string readConfigObjectsRpcName = "readConfigObjects";
    public int downloadDelayMillis = 10;

    public override void TearDown()
    {
        (instance as IDisposable)?.Dispose();
        base.TearDown();
    }

    protected override ISorvelConfig CreateInstance()
    {
        var client = Services.Get<ISorvelClient>();
        var cache = Services.GetIfRegistered<IConfigCache>();
        if (cache is null)
            Engine.Log.Warning("SorvelConfigService: using default IConfigCache");
        return new SorvelConfigService(client, cache, new(readConfigObjectsRpcName, downloadDelayMillis));
    }
}
