using R3;

namespace Harbinet.App;

/// <summary>How the home is dressed for a season or an event.</summary>
public sealed class BundleAppCustomizationConfig : BaseBundleConfig
{
    public SceneTemplate? playButtonTemplate;

    /// <summary>Hangs over the home, repeated from side to side.</summary>
    public Sprite? garland;

    /// <summary>A tile, repeated over the room.</summary>
    public Sprite? backgroundPattern;

    /// <summary>Stands in the room's place behind the panels that are named next.</summary>
    public Sprite? secondaryBackground;

    public string[] secondaryBackgroundSceneNames = [];

    /// <summary>Replacements, found by their names.</summary>
    public Sprite?[] sprites = [];

    public BackgroundCustomizationParams[] backgroundCustomizationParamsArray = [];

    // A pack can carry these too; no screen shows them.
    public SceneTemplate? chooseTableBackgroundTemplate, chooseTableEventIconTemplate;
    public string chooseTableChooseTableInfoSceneName = "";

    public string ChooseTableInfoSceneName => chooseTableChooseTableInfoSceneName;

    public Sprite? GetSprite(string name) =>
        Array.Find(sprites, sprite => string.Equals(sprite?.Name, name, StringComparison.OrdinalIgnoreCase));
}

/// <summary>A panel's background. One with an id can be switched on later.</summary>
public sealed class BackgroundCustomizationParams
{
    public string id = "";
    public string sceneNameToApply = "";
    public Sprite? fadeTexture;
    public bool enabled = true;
    public DateTime? UntilDate;
}

/// <summary>Gets the pack of the home's present dress, if it has one, and another when the Deruv Ezodu event begins or ends.</summary>
public sealed class HomeBundleInitializer : BaseBundleDownloader<BundleAppCustomizationConfig>
{
    IDisposable? _disposable;
    string _bundleAssetName = "";

    public override string BundleAssetName => "home_" + _bundleAssetName;

    public override bool IsBundleDownloadNecessary => _bundleAssetName.Length > 0;

    /// <summary>Tells of the end of every run.</summary>
    public Observable<string> ObserveBundleDownload() =>
        Observable.FromEvent<string>(OnBundleLoadEnd.AddListener, OnBundleLoadEnd.RemoveListener);

    public override void Run()
    {
        _disposable?.Dispose();
        _disposable = ServiceLocator.CoinsFeverDataModel.IsEventRunning.Subscribe(DownloadBundle);
    }

    protected override void OnDisable() => _disposable?.Dispose();

    void DownloadBundle(bool isRunning)
    {
        var section = ServiceLocator.MainConfig.homeCustomization;
        var id = (isRunning ? section.CoinsFeverConfigId : section.ConfigId) ?? "";
        Log.Info($"[HomeBundleInitializer] DownloadBundle called with isRunning: {isRunning}, newBundleAssetName: {id}");
        // The copy that ships with the game is of the former dress, too.
        if (id != _bundleAssetName)
            (bundleConfig, defaultConfig) = (null, null);
        _bundleAssetName = id;
        base.Run();
    }
}
