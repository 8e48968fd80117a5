using Harbinet.Ads;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.Support;

/// <summary>Grants the prize of a video without showing it.</summary>
public sealed class SkipVideo : Component
{
    public const string Key = VideoRewardButton.SkipVideoKey;

    public Toggle toggle = null!;

    public void SetDebugInterface(bool active)
    {
        if (Developers.IsPreviewBuild)
            Preferences.SetInt(Key, active ? 1 : 0);
        else
            Developers.Tell("Can't enable this option in LIVE mode");
    }

    protected override void OnStart()
    {
        toggle.IsOn = Preferences.GetInt(Key) == 1;
        toggle.Interactable = Developers.IsPreviewBuild;
    }
}

/// <summary>Says by its size which of the two words holds.</summary>
public sealed class PreviewToggle : Component
{
    const float Large = 40, Small = 26;

    public TextLabel live = null!, preview = null!;
    public bool readyToNextTransition = true;

    protected override void OnEnable()
    {
        (preview.FontSize, live.FontSize) = Developers.IsPreviewBuild ? (Large, Small) : (Small, Large);
        readyToNextTransition = true;
    }
}

/// <summary>Where a developer's own content packs lie. It is kept for whoever builds them.</summary>
public sealed class AdminSettingsAssetBundlePathData
{
    readonly PersistentBool useBuildPath = new("AdminUserSettingsUseBuildPath", true);
    readonly PersistentString myBuildPath = new("AdminUserSettingsMyBuildPath", "");

    /// <summary>As they stand in the panel, until <see cref="UpdateSettings"/> keeps them.</summary>
    public bool useBuildPathVariable;

    public string myBuildPathVariable = "";

    public AdminSettingsAssetBundlePathData() => DisplayValues();

    public bool UseBuildPath
    {
        get => !Developers.IsOne || useBuildPath.Value;
        set
        {
            useBuildPath.Value = value;
            DisplayValues();
        }
    }

    public string MyBuildPath
    {
        get => myBuildPath.Value;
        set
        {
            myBuildPath.Value = value;
            DisplayValues();
        }
    }

    public void DisplayValues() => (useBuildPathVariable, myBuildPathVariable) = (useBuildPath.Value, myBuildPath.Value);

    public void UpdateSettings() => (useBuildPath.Value, myBuildPath.Value) = (useBuildPathVariable, myBuildPathVariable);
}

/// <summary>How far the store has come, and a way to fetch it anew.</summary>
public sealed class AdminPanelStoreStatus : Component
{
    public TextLabel gsDataLoadedText = null!, storeInitializedText = null!, requestRunningText = null!;

    public void ReloalStore() => Services.Get<ISorvelPurchasing>().LoadDefaultContainers().Forget();

    protected override void OnUpdate()
    {
        var store = ServiceLocator.StoreManager;
        gsDataLoadedText.Text = $"GS data loaded: {store.gsDataLoaded}";
        storeInitializedText.Text = $"Store initialized: {store.storeInitialized}";
        requestRunningText.Text = $"Request running: {store.RequestRunning}";
    }
}
