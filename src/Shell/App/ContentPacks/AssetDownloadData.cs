using Harbinet.Protocol;

namespace Harbinet.App;

public enum BundleGroupVersion { V1, V2, V3, V4, V5, V6, V7, V8, V9, V10, V11, V12 }

/// <summary>A group of packs that the game uses.</summary>
public sealed class ManifestData(BundleGroup group, BundleGroupVersion groupVersion = BundleGroupVersion.V1)
{
    public readonly BundleGroup group = group;
    public readonly BundleGroupVersion groupVersion = groupVersion;

    /// <summary>None until it is downloaded.</summary>
    public PackManifest? Manifest { get; set; }

    public string? BaseAddress { get; set; }

    /// <summary>The manifest's download, while it runs.</summary>
    internal Task? Download { get; set; }
}

/// <summary>One pack and what was read from it.</summary>
sealed class AssetDownloadData
{
    public Dictionary<string, BaseBundleConfig> Assets { get; } = [];

    public ContentPack? AssetBundle { get; set; }

    /// <summary>The pack's download, while it runs. One that was refused stays, for whoever asks again.</summary>
    public Task<ContentPack>? DownloadPromise { get; set; }

    public BaseBundleConfig? MainAsset => Assets.Values.FirstOrDefault();

    public bool IsBundleScene => MainAsset is BundleScene;

    public T AddAsset<T>(T asset) where T : BaseBundleConfig => (T)(Assets[asset.Name] = asset);

    public void RemoveAsset(BaseBundleConfig asset) => Assets.Remove(asset.Name);

    public BaseBundleConfig? GetAsset(string name) => Assets.GetValueOrDefault(name);

    public void ForgetDownload()
    {
        if (DownloadPromise is { IsCompleted: true } ended && ended.Exception?.InnerException is not AssetBundleException { IsFinal: true })
            DownloadPromise = null;
    }

    public void ClearAssets()
    {
        Assets.Clear();
        AssetBundle?.Unload();
        AssetBundle = null;
    }
}
