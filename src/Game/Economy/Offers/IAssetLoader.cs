namespace Harbinet.Sorvel.Offers;

public enum AssetHandleStatus { Pending, Succeeded, Failed }

public enum AssetLoaderType { Template, Icon, Texture }

/// <summary>Finds what the server names by an id: a template, an offer's icon, or the picture at a web address.</summary>
public interface IAssetLoader
{
    IAssetHandle<T> LoadAssetAsync<T>(string assetId) where T : class;

    void Release<T>(IAssetHandle<T> handle) where T : class;
}

public interface ICacheAssetLoader
{
    bool IsInCache(string assetId);
}

public interface IAssetHandle<T> where T : class
{
    AssetHandleStatus Status { get; }

    /// <summary>There only after success.</summary>
    T? Asset { get; }

    Exception? Exception { get; }

    Task<T?> Task { get; }
}

public static class AssetHandleExtension
{
    /// <summary>For whoever can do without it. It goes on loading, and whoever asks next finds it.</summary>
    const double Patience = 30;

    /// <summary>Waits for the load however it ends; null when it has failed.</summary>
    public static async Task<T?> Settled<T>(this IAssetHandle<T> handle) where T : class
    {
        await ((Task)handle.Task).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        return handle.Status == AssetHandleStatus.Succeeded ? handle.Asset : null;
    }

    /// <summary>Null when it has failed or takes too long.</summary>
    public static async Task<T?> InTime<T>(this IAssetHandle<T> handle) where T : class
    {
        var end = Time.RealtimeSinceStartup + Patience;
        await Frames.Until(() => handle.Status != AssetHandleStatus.Pending || Time.RealtimeSinceStartup >= end);
        return handle.Asset;
    }
}
