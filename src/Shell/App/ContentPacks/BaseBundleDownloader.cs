using Harbinet.Foundation.Async;

namespace Zivazo;

/// <summary>
/// The start-up step that gets a feature's content pack. It always completes: when the download fails, the copy that ships
/// with the game stands in, and the download is tried again later.
/// </summary>
public abstract class BaseBundleDownloader<T> : AppLoadingOperation, IBundleDownloader where T : BaseBundleConfig
{
    protected const float NormalBundleTimeout = 20;
    protected const float RetryBundleTimeout = 120;

    /// <summary>What the loading screen calls the pack.</summary>
    public string localizationNameKey = "loading_pack";

    public BundleGroup bundleGroup;
    public T? defaultConfig;

    /// <summary>For developers: behaves as if the download had failed.</summary>
    public bool bundleFailTest;

    /// <summary>The game ships a copy of the pack.</summary>
    public bool hasStreamingAsset = true;

    protected T? bundleConfig;

    bool _isRetry, _wasAskedFor;
    int _secondsToWait;

    public ProgressEvent OnBundleLoadProgress { get; } = new();
    public StringEvent OnBundleLoadStart { get; } = new();
    public StringEvent OnBundleLoadEnd { get; } = new();

    /// <summary>The JSON file in the pack, without its ending.</summary>
    public abstract string BundleAssetName { get; }

    public virtual string BundleName => BundleAssetName;

    public virtual string DefaultBundleAssetName => BundleAssetName;

    public virtual int MaxDownloadRetry => 7;

    public virtual bool IsServerBundle => bundleConfig is not null;

    public virtual bool IsBundleDownloadNecessary => true;

    public bool HasFailed => _wasAskedFor && IsBundleDownloadNecessary && !IsServerBundle;

    /// <summary>What the feature reads. None before the step has completed.</summary>
    public T? BundleConfig => bundleConfig ?? defaultConfig;

    /// <summary>
    /// For whoever can't wait for the step, such as a screen shown on its own: until then, the copy that ships with the game.
    /// </summary>
    public T ConfigOrPackaged => BundleConfig ?? (defaultConfig =
        new ContentPack(Path.Combine(ContentPack.PackagedFolder, bundleGroup.ToString(), DefaultBundleAssetName))
            .LoadAsset<T>(DefaultBundleAssetName)
        ?? throw new AssetBundleException($"The game ships no pack {bundleGroup}/{DefaultBundleAssetName}."));

    /// <summary>The feature has what it needs, from the server or not.</summary>
    public virtual bool HasConfig => BundleConfig is not null;

    public T? DefaultConfig => defaultConfig;

    public BundleGroup Group => bundleGroup;

    public string LocalizedName => localizationNameKey.GetLocalization() is { Length: > 0 } name ? name : Name;

    protected static AssetBundleManagerV2 Manager => ServiceLocator.AssetBundleManager;

    public override void Run() => Load().Forget();

    public void RetryBundleDownload(int secondsToWait)
    {
        Completed = false;
        (_secondsToWait, _isRetry) = (secondsToWait, true);
        Run();
    }

    /// <summary>Drops what came from the server for the copy that ships with the game.</summary>
    public virtual void SetDefaultBundle()
    {
        bundleConfig = null;
        Finish().Forget();
    }

    /// <summary>Runs whenever a configuration has come, from the server or not.</summary>
    protected virtual void OnConfigLoaded() => AddTranslations(BundleConfig);

    protected virtual async Task Download()
    {
        var name = BundleAssetName;
        var config = await Manager.LoadAsset<T>(
            bundleGroup, BundleName, name, Report, _isRetry ? RetryBundleTimeout : NormalBundleTimeout, _secondsToWait).AsTask();
        // The feature may have asked for another pack meanwhile.
        if (name == BundleAssetName)
            bundleConfig = config;
    }

    protected void Report(float progress) => OnBundleLoadProgress.Invoke(LocalizedName, progress);

    protected static void AddTranslations(T? config)
    {
        if (config is { translations: { Length: > 0 } phrases })
            ServiceLocator.PhraseLocalization.AddServersTexts(phrases.Select(static phrase => (phrase.PhraseName, phrase.values)));
    }

    async Task Load()
    {
        OnBundleLoadStart.Invoke(LocalizedName);
        try
        {
            if (IsBundleDownloadNecessary && !IsServerBundle && !bundleFailTest)
                await Download();
        }
        finally
        {
            _wasAskedFor = IsBundleDownloadNecessary;
            await Finish();
        }
    }

    async Task Finish()
    {
        if (IsBundleDownloadNecessary && !IsServerBundle && defaultConfig is null && hasStreamingAsset && DefaultBundleAssetName.Length > 0)
            defaultConfig = await Manager.LoadAssetFromStreamingAssets<T>(bundleGroup, DefaultBundleAssetName).AsTask();
        if (IsDestroyed)
            return;
        if (bundleConfig is not null)
            defaultConfig = null;
        if (HasConfig)
            ExceptionHandler.Guard(OnConfigLoaded);
        Completed = true;
        Report(1);
        OnBundleLoadEnd.Invoke(LocalizedName);
    }
}

/// <summary>Gets several packs of one group at once. Each asset lies in the pack of its name in lower case.</summary>
public abstract class BaseMultiBundleDownloader<T> : BaseBundleDownloader<T> where T : BaseBundleConfig
{
    public List<string> additionalAssetNames = [];

    /// <summary>One for each name: from the server, else the copy that ships with the game, else none.</summary>
    protected T?[] configs = [];

    bool _areAllFromServer;

    public virtual List<string> AdditionalAssetNames => additionalAssetNames;

    public override bool IsServerBundle => _areAllFromServer;

    public override bool HasConfig => base.HasConfig || Array.Exists(configs, static config => config is not null);

    public T? this[string assetName] => Array.Find(configs, config => config?.Name == assetName) ?? BundleConfig;

    public override void SetDefaultBundle()
    {
        (configs, _areAllFromServer) = ([], false);
        base.SetDefaultBundle();
    }

    protected override void OnConfigLoaded()
    {
        foreach (var config in configs.Append(BundleConfig).Distinct())
            AddTranslations(config);
    }

    protected override async Task Download()
    {
        string[] names = [.. AdditionalAssetNames.Append(BundleAssetName).Where(static name => !string.IsNullOrEmpty(name)).Distinct()];
        var progress = new float[names.Length];
        var loaded = await Task.WhenAll(
            names.Select((name, index) => Manager.LoadAsset<T>(bundleGroup, name.ToLowerInvariant(), name, part =>
            {
                progress[index] = part;
                Report(progress.Average());
            }).AsTask()));
        _areAllFromServer = loaded.Length > 0 && Array.TrueForAll(loaded, static config => config is not null);
        bundleConfig = Array.Find(loaded, config => config?.Name == BundleAssetName);
        for (var i = 0; i < names.Length && hasStreamingAsset; i++)
            loaded[i] ??= Array.Find(configs, config => config?.Name == names[i])
                ?? await Manager.LoadAssetFromStreamingAssets<T>(bundleGroup, names[i]).AsTask();
        configs = loaded;
    }
}
