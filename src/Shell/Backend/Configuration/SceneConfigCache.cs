namespace Harbinet.Backend;

/// <summary>Offers the configuration cache as a service, and saves it whenever the game may not come back.</summary>
public sealed class SceneConfigCache : Component, IServiceProvider<IConfigCache>
{
    public string cacheFileName = DefaultConfigCache.DEFAULT_CACHE_FILENAME;

    DefaultConfigCache? _configCache;

    public Type ServiceType => typeof(IConfigCache);

    string FilePath => Path.Combine(ChosenServer.DataFolder, cacheFileName);

    public IConfigCache Get() => _configCache ??= new(FilePath);

    public bool CanGet() => true;

    public bool Exists() => _configCache is not null;

    public void TearDown()
    {
        _configCache?.Dispose();
        _configCache = null;
    }

    public void Delete()
    {
        if (_configCache is null)
            DefaultConfigCache.Delete(FilePath);
        else
            _configCache.Delete();
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            SaveChanges();
    }

    protected override void OnQuit() => SaveChanges();

    protected override void OnDestroy() => SaveChanges();

    void SaveChanges()
    {
        if (_configCache?.IsDirty() == true)
            _configCache.Save();
    }
}
