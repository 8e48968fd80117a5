namespace Harbinet.App;

/// <summary>Shows how many steps of the start-up are done, and which content pack is on its way.</summary>
public sealed class AppLoadingStatus : Component
{
    const float BarSeconds = 0.3f;

    /// <summary>Packs that lie on the device are there sooner.</summary>
    const float UnsaidSeconds = 0.5f;

    public StartLoadingOperation root = null!;
    public string opsLocKey = "loading_steps";
    public TextLabel opsStatusText = null!;
    public TextLabel percentText = null!;
    public BarFillerV2 opsStatusSlider = null!;
    public SceneObject downloadRow = null!;
    public TextLabel downloadText = null!;

    /// <summary>As wide as the share that has arrived.</summary>
    public RectTransform downloadSlider = null!;

    readonly List<IBundleDownloader> _bundleDownloaders = [];
    Tween? reveal;

    public void DataOpsUpdated(LoadingStatusEventArgs status)
    {
        var (completed, total, name) = status;
        Log.Info($"[AppLoadingStatus] {completed}/{total} {name}");
        var percent = total == 0 ? 100 : completed * 100 / total;
        var format = opsLocKey.GetLocalization() is { Length: > 0 } translated ? translated : "Caricamento... ({0}/{1}) {2}%";
        opsStatusText.Text = format.FillIn("", completed, total, percent);
        percentText.Text = "percent".GetLocalization(percent);
        opsStatusSlider.UnitPerSecondSpeed = Math.Max(0.01f, percent / 100f - opsStatusSlider.CurrentValue) / BarSeconds;
        opsStatusSlider.Target = percent / 100f;
    }

    public void RegisterDownloader(RegisterBundleDownloaderArgs args)
    {
        var downloader = args.bundleDownloader;
        Log.Info("[AppLoadingStatus] " + downloader.LocalizedName);
        downloader.OnBundleLoadStart.AddListener(LoadStart);
        downloader.OnBundleLoadProgress.AddListener(LoadProgress);
        downloader.OnBundleLoadEnd.AddListener(LoadEnd);
        _bundleDownloaders.Add(downloader);
    }

    protected override void OnEnable()
    {
        downloadRow.SetActive(false);
        ListenWhileEnabled(root.onLoadingStatusChangedEvent, DataOpsUpdated);
        ListenWhileEnabled(root.onRegisterBundleDownloader, RegisterDownloader);
    }

    protected override void OnDisable()
    {
        foreach (var downloader in _bundleDownloaders)
        {
            downloader.OnBundleLoadStart.RemoveListener(LoadStart);
            downloader.OnBundleLoadProgress.RemoveListener(LoadProgress);
            downloader.OnBundleLoadEnd.RemoveListener(LoadEnd);
        }

        _bundleDownloaders.Clear();
        reveal?.Kill();
    }

    void LoadStart(string pack)
    {
        reveal ??= Tweens.Call(UnsaidSeconds, () => downloadRow.SetActive(true));
        LoadProgress(pack, 0);
    }

    void LoadProgress(string pack, float progress)
    {
        downloadText.Text = $"{pack} {"percent".GetLocalization(MathF.Round(progress * 100))}";
        downloadSlider.AnchorMax = new Vector2(Math.Clamp(progress, 0, 1), 1);
    }

    /// <summary>The row stays while any other pack is on its way.</summary>
    void LoadEnd(string pack)
    {
        downloadSlider.AnchorMax = Vector2.One;
        if (_bundleDownloaders.Find(static other => other is AppLoadingOperation { Started: true, Completed: false }) is { } next)
        {
            LoadStart(next.LocalizedName);
            return;
        }

        reveal?.Kill();
        reveal = null;
        downloadRow.SetActive(false);
    }
}
