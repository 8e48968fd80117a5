namespace Harbinet.Backend;

/// <summary>Gathers the ids that are asked for within a moment into one call, and asks for none that is on its way.</summary>
sealed class ConfigDownloadQueue(ISorvelClient client, string rpcName, TimeSpan timeout, Func<RawConfigObject, ConfigObject> transformer)
    : IDisposable
{
    readonly HashSet<string> waitingForDownload = [];
    readonly Dictionary<string, Task<RawConfigObject[]>> pendingDownloads = [];
    readonly CancellationTokenSource cancel = new();
    Task<RawConfigObject[]>? currentDownloadTask;
    bool downloadStarted;

    public async Task<List<ConfigObject>> Enqueue(IEnumerable<string> ids)
    {
        var unique = ids.ToHashSet();
        foreach (var id in unique.Where(id => !pendingDownloads.ContainsKey(id)))
        {
            waitingForDownload.Add(id);
            if (currentDownloadTask is null || currentDownloadTask.IsCompleted || downloadStarted)
                currentDownloadTask = Download();
            pendingDownloads[id] = currentDownloadTask;
        }

        var batches = await Task.WhenAll([.. unique.Select(id => pendingDownloads[id]).Distinct()]);
        cancel.Token.ThrowIfCancellationRequested();
        return [.. batches.SelectMany(static batch => batch).Select(transformer).Where(config => unique.Contains(config.ConfigId))];
    }

    /// <summary>Without ids, all of them.</summary>
    public void ClearPending(IEnumerable<string>? ids = null)
    {
        foreach (var id in ids ?? [.. pendingDownloads.Keys])
            pendingDownloads.Remove(id);
    }

    public void Dispose()
    {
        cancel.Cancel();
        ClearPending();
    }

    async Task<RawConfigObject[]> Download()
    {
        downloadStarted = false;
        await Frames.RealDelay(timeout.TotalSeconds).WaitAsync(cancel.Token);
        downloadStarted = true;
        string[] ids = [.. waitingForDownload];
        waitingForDownload.Clear();
        Log.Info($"Starting config objects download with {ids.Length} ids");
        try
        {
            var call = client.RpcAsync<ReadConfigObjectsRequest, ReadConfigObjectsResponse>(rpcName, new() { configIds = ids });
            return (await call.WaitAsync(cancel.Token)).objects;
        }
        finally
        {
            // What has come is in the caches from now on, and what hasn't may be asked for again.
            ClearPending(ids);
        }
    }
}
