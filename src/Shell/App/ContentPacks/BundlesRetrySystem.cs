namespace Harbinet.App;

/// <summary>The step after all downloaders: hands those that have failed to the retries, and doesn't wait for them.</summary>
public sealed class FailedBundlesRetryDownloadInitializer : AppLoadingOperation
{
    public override void Run()
    {
        var failed = dependencies.OfType<IBundleDownloader>()
            .Where(static pack => !pack.IsServerBundle && pack.IsBundleDownloadNecessary).ToList();
        if (failed.Count > 0)
            BundlesRetrySystem.StartRetry(failed, this);
        Completed = true;
    }

    protected override void OnEnable() => dependencies = [.. ServiceLocator.AssetBundleManager.BundleDownloaders];
}

/// <summary>Tries failed downloads again in the background: one at a time, in turn, with growing waits, and only while online.</summary>
public static class BundlesRetrySystem
{
    sealed record BundleDownloadRetryCount(IBundleDownloader downloader, int counter);

    /// <param name="op">The retries begin when this step has gone with the loading screen.</param>
    public static void StartRetry(IEnumerable<IBundleDownloader> failedDownloaders, AppLoadingOperation op) =>
        Retry(new(failedDownloaders.Select(static pack => new BundleDownloadRetryCount(pack, 0))), op,
            ServiceLocator.AssetBundleManager).Forget();

    /// <param name="owner">The retries end with it.</param>
    static async Task Retry(Queue<BundleDownloadRetryCount> _failedDownloaders, AppLoadingOperation op, Component owner)
    {
        Log.Info("[BundlesRetrySystem] Start retry system");
        Log.Info($"[BundlesRetrySystem] Retry system has {_failedDownloaders.Count} operation to retry");
        await Frames.Until(() => op.IsDestroyed, owner);
        while (_failedDownloaders.TryDequeue(out var entry))
        {
            await Frames.Until(static () => NetworkOnlineChecker.IsInternetAvailable, owner);
            var (downloader, attempt) = (entry.downloader, entry.counter + 1);
            await Attempt(downloader, attempt, owner);
            if (downloader.IsServerBundle || !downloader.IsBundleDownloadNecessary)
            {
                Log.Info("[BundlesRetrySystem] Retry Success");
            }
            else if (attempt >= downloader.MaxDownloadRetry)
            {
                ExceptionHandler.HandleException(
                    new AssetBundleException($"{downloader.Group} - {downloader.LocalizedName} Retry failed with max limit"));
            }
            else
            {
                Log.Info("[BundlesRetrySystem] Retry Failed with error");
                _failedDownloaders.Enqueue(entry with { counter = attempt });
            }

            Log.Info("[BundlesRetrySystem] Retry remaining ops " + _failedDownloaders.Count);
        }

        Log.Info("[BundlesRetrySystem] Retry Concluded ");
    }

    static async Task Attempt(IBundleDownloader downloader, int attempt, Component owner)
    {
        Log.Info($"[BundlesRetrySystem] Start Retry: {downloader.LocalizedName} - attempt {attempt}/{downloader.MaxDownloadRetry}");
        var hasEnded = false;
        void End(string name) => hasEnded = true;
        downloader.OnBundleLoadEnd.AddListener(End);
        downloader.RetryBundleDownload(attempt * attempt);
        await Frames.Until(() => hasEnded, owner);
        downloader.OnBundleLoadEnd.RemoveListener(End);
        Log.Info("[BundlesRetrySystem] End Retry " + downloader.LocalizedName);
    }
}
