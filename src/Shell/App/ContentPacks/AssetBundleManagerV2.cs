using Harbinet.Analytics.Events;
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Protocol;

namespace Harbinet.App;

/// <summary>
/// Gets the content packs: from memory, from the device when the manifest names the version that lies there, else from the
/// server. A pack that can't be had is reported and yields nothing. The features' downloaders stand on its children.
/// </summary>
public sealed class AssetBundleManagerV2 : Component
{
    public const float DefaultWebRequestTimeoutSeconds = 20;
    public const float ManifestWebRequestTimeoutSeconds = 30;

    const double StallSeconds = 10;

    /// <summary>In bytes: ten photographs of the largest telephones.</summary>
    const int LongestPack = 100 << 20;

    /// <summary>All desktops share their packs, and draw them from vectors.</summary>
    public const string Platform = "Desktop", TextureFormat = "SVG";

    public string bundleProdAddress = PackManifest.LiveAddress;
    public string bundleDevAddress = PackManifest.DevelopmentAddress;

    /// <summary>The groups of which the game ships a pack.</summary>
    public List<ManifestData> manifestsData = [.. Enum.GetValues<BundleGroup>()
        .Where(static group => Directory.Exists(Path.Combine(ContentPack.PackagedFolder, group.ToString())))
        .Select(static group => new ManifestData(group))];

    readonly Dictionary<string, AssetDownloadData> _cachedBundles = [];
    readonly List<ContentPack> packaged = [];

    public AppLoadingOperation[] BundleDownloaders => GetComponentsInChildren<AppLoadingOperation>();

    /// <summary>Made when it is first needed: by then the server is chosen.</summary>
    PackStore store => field ??= new(Path.Combine(ChosenServer.DataFolder, "packs"));

    public string GetEnvironmentAddress(bool forLiveEnv) => forLiveEnv ? bundleProdAddress : bundleDevAddress;

    public string GetAddress(ManifestData manifestData) => string.Format(
        GetEnvironmentAddress(Preferences.GetInt("bundles_is_dev") == 0), Platform, manifestData.group, TextureFormat,
        manifestData.groupVersion);

    /// <summary>Loads the manifests of all groups that have none yet, at once.</summary>
    public Promise DownloadManifests(Action<float>? onProgress = null) => Task.WhenAll(manifestsData.Select(async group =>
    {
        await LoadManifest(group);
        onProgress?.Invoke(manifestsData.Count(static each => each.Manifest is not null) / (float)manifestsData.Count);
    })).AsPromise();

    /// <summary>Never rejected: a failure yields null.</summary>
    /// <param name="timeOut">Seconds that this waits. The download goes on, and the next request finds it further, or done.</param>
    /// <param name="waitSeconds">Seconds before it begins.</param>
    public Promise<T?> LoadAsset<T>(
        BundleGroup group,
        string bundleName,
        string assetName,
        Action<float>? onProgress = null,
        float timeOut = DefaultWebRequestTimeoutSeconds,
        int waitSeconds = 0) where T : BaseBundleConfig
    {
        return Load().AsPromise();

        async Task<T?> Load()
        {
            if (manifestsData.Find(data => data.group == group) is not { } manifestData)
                return BundleLoadFailed<T>("No manifestData", new AssetBundleException("Group not found"));
            var address = BaseAddressOf(manifestData) + bundleName;
            var entry = _cachedBundles.TryGetValue(address, out var known) ? known : _cachedBundles[address] = new();
            try
            {
                if (waitSeconds > 0)
                    await Frames.Delay(waitSeconds, this);
                entry.AssetBundle ??= await InTime(entry.DownloadPromise ??= Download(manifestData, bundleName, onProgress), timeOut);
                onProgress?.Invoke(1);
                return entry.GetAsset(assetName) is { } read ? read as T : entry.AddAsset(Read<T>(entry.AssetBundle, assetName));
            }
            catch (Exception error)
            {
                // What lies on the device may be damaged: the next request downloads it again.
                if (entry is { AssetBundle: not null, MainAsset: null })
                    ExceptionHandler.Guard(() => Discard(entry, manifestData, bundleName));
                return BundleLoadFailed<T>(address, error);
            }
            finally
            {
                entry.ForgetDownload();
            }
        }
    }

    /// <summary>The copy that ships with the game. Never rejected: a failure yields null.</summary>
    public Promise<T?> LoadAssetFromStreamingAssets<T>(BundleGroup bundleGroup, string bundleName) where T : BaseBundleConfig
    {
        try
        {
            var name = $"{bundleGroup}/{bundleName.ToLowerInvariant()}";
            if (ContentPack.Inside(ContentPack.PackagedFolder, name) is not { } path || !Directory.Exists(path))
                throw new AssetBundleException(
                    "Streaming asset bundle is null. Path is: " + Path.Combine(ContentPack.PackagedFolder, name));
            packaged.Add(new(path));
            return Promise<T?>.Fulfilled(packaged[^1].LoadAsset<T>(bundleName)
                ?? throw new AssetBundleException("Streaming asset is null. Path is: " + path));
        }
        catch (Exception error)
        {
            return Promise<T?>.Fulfilled(BundleLoadFailed<T>(bundleGroup.ToString(), error));
        }
    }

    public bool IsSceneAssetLoaded(string? sceneName) =>
        _cachedBundles.Values.Any(pack => pack.IsBundleScene && pack.MainAsset!.Name == sceneName);

    /// <summary>Unloads one pack with its pictures.</summary>
    public void ClearCache(BundleGroup bundleGroup, string assetName)
    {
        if (manifestsData.Find(data => data.group == bundleGroup) is { } group
            && _cachedBundles.Remove(BaseAddressOf(group) + assetName, out var entry))
            entry.ClearAssets();
    }

    public void ClearCache()
    {
        foreach (var entry in _cachedBundles.Values)
            entry.ClearAssets();
        _cachedBundles.Clear();
        packaged.ForEach(static pack => pack.Unload());
        packaged.Clear();
    }

    /// <summary>The manifest's hash of the pack, which is remembered for a start without a manifest.</summary>
    public static string? GetHash(PackManifest? manifest, string assetBundleName)
    {
        var key = ChosenServer.PreferenceKey("AB_HASH_" + assetBundleName);
        if (manifest is null)
            return Preferences.GetString(key) is { Length: > 0 } stored ? stored : null;
        var hash = manifest.packs.GetValueOrDefault(assetBundleName)
            ?? throw new AssetBundleException($"The manifest lists no pack '{assetBundleName}'.");
        Preferences.SetString(key, hash);
        return hash;
    }

    protected override void OnDisable() => ClearCache();

    string BaseAddressOf(ManifestData group) => group.BaseAddress ??= GetAddress(group);

    async Task LoadManifest(ManifestData group)
    {
        if (group.Manifest is not null)
            return;
        try
        {
            await (group.Download ??= DownloadManifest(group));
        }
        finally
        {
            group.Download = null;
        }
    }

    async Task DownloadManifest(ManifestData group)
    {
        var address = BaseAddressOf(group) + PackManifest.FileName;
        var request = ServiceLocator.ServerLine.Request(WebCall.Get(address), ManifestWebRequestTimeoutSeconds, this);
        if (await CheckAndGet(request, address, PackManifest.FileName) is not { } reply)
        {
            BundleLoadFailed<PackManifest>(address, new TimeoutException($"Address: {address}, Name: {PackManifest.FileName}"));
            return;
        }

        group.Manifest = RecordJson.Read<PackManifest>(reply.Text);
        ExceptionHandler.Guard(() => store.ClearOthers($"{group.group}", group.Manifest.packs.Keys));
    }

    async Task<ContentPack> InTime(Task<ContentPack> download, float seconds)
    {
        var end = Time.Now + seconds;
        await Frames.Until(() => download.IsCompleted || Time.Now > end, this);
        return download.IsCompleted ? await download : throw new AssetBundleException("Web request timeout");
    }

    async Task<ContentPack> Download(ManifestData group, string bundleName, Action<float>? onProgress)
    {
        await LoadManifest(group);
        var hash = GetHash(group.Manifest, bundleName) ?? throw new AssetBundleException("Manifest not loaded - Hash not recovered");
        var name = $"{group.group}/{bundleName}";
        // On Windows, the trial of a game that has begun anew still holds its folder.
        ExceptionHandler.Guard(() => store.ClearOtherVersions(name, hash));
        if (store.Open(name, hash) is { } cached)
            return cached;

        var watchdog = new DownloadWatchdog(StallSeconds, onProgress);
        var address = BaseAddressOf(group) + Uri.EscapeDataString(bundleName);
        using var zip = store.NewFile();
        var call = WebCall.Get(address) with { Progress = watchdog.Hear, LongestReply = LongestPack, Into = zip };
        // Begun anew, the game asks again, and two downloads would share the line.
        var request = ServiceLocator.ServerLine.Request(call, () => IsDestroyed || watchdog.HasRunOut(), owner: null);
        if (await CheckAndGet(request, address, bundleName) is null)
            throw new AssetBundleException("Web request timeout");
        Log.Info($"[Asset Bundle] Downloaded bytes for {bundleName}: {zip.Length}");
        return await store.Add(name, hash, zip);
    }

    void Discard(AssetDownloadData entry, ManifestData group, string bundleName)
    {
        entry.ClearAssets();
        store.Remove($"{group.group}/{bundleName}", GetHash(group.Manifest, bundleName)!);
    }

    /// <summary>Null when the time has run out.</summary>
    static async Task<WebReply?> CheckAndGet(Task<WebReply?> request, string address, string assetName)
    {
        var where = $"\n, Address: {address}, Asset:{assetName}";
        try
        {
            var reply = await request;
            return reply is null or { IsSuccess: true }
                ? reply
                : throw new AssetBundleException($"Web request HttpError: {reply.Status}{where}");
        }
        catch (ServerUnreachableException error)
        {
            throw new AssetBundleException($"Web request NetworkError: {error.Message}{where}", error);
        }
    }

    static T Read<T>(ContentPack pack, string assetName) where T : BaseBundleConfig =>
        (typeof(T) == typeof(BundleScene) ? new BundleScene { Name = assetName } as T : pack.LoadAsset<T>(assetName))
        ?? throw new AssetBundleException("Loaded asset is null: name " + assetName);

    static T? BundleLoadFailed<T>(string address, Exception error) where T : class
    {
        var message = $"Exception type: {error.GetType().Name}. Message: {error.Message}. Asset type: {typeof(T).Name}. Address: {address}";
        ServiceLocator.Analytics.SendEvent(LogIssue.GetWith(message, "asset_bundle_load_exception"));
        if (error is AssetBundleException)
            Log.Exception(error, address);
        else
            ExceptionHandler.HandleException(error);
        return null;
    }
}
