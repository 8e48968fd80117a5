/*
 * Carries migration units from one server to the other, with limits on parallel work and on
 * retries. Downloader starts its work in the background and at once returns a task for each unit;
 * Uploader takes these tasks in order and sends each unit as it comes, so both halves overlap.
 * UnitRetry wraps the single calls. A unit's failure becomes a result with success false, whereas
 * a cancellation ends the whole transfer.
 */
namespace Harbinet.Account;

/// <summary>
/// Tries a step again after some seconds, as often as the server allows, but only where the failure says that it may pass.
/// </summary>
static class UnitRetry
{
    const float ShortestWait = 1, LongestWait = 5;

    public static async Task<T> Run<T>(string what, int maxRetries, Func<Task<T>> step, CancellationToken cancellation)
    {
        // With maxRetries 2 the step runs at most three times, as attempts 0, 1 and 2. The last
        // error, or one that isn't retryable, goes to the caller unchanged.
        for (var attempt = 0; ; attempt++)
        {
            try
            {
                return await step();
            }
            catch (MigrationException error) when (error.Retryable && attempt < maxRetries)
            {
                Log.Warning($"[MIGRATION] Error {what}, retrying... ({attempt + 1})");
            }

            // A random share of the span: 0.5 gives 1 + 0.5 * 4 = 3 seconds. Units that failed
            // together thus don't all come back at the same moment.
            await Frames.RealDelay(ShortestWait + Random.Shared.NextSingle() * (LongestWait - ShortestWait), cancellation);
        }
    }
}

/// <summary>Fetches units from the earlier backend, a few at once.</summary>
sealed class Downloader(IGamaSerinMigrationClient client, IEnumerable<string> units, MigrationConfig config)
{
    readonly string[] migrationUnits = [.. units];
    /// <summary>
    /// What the callers wait on. DownloadAll settles each entry, with a result or as cancelled. A
    /// second StartDownloads would add the same units again and throw, so one Downloader serves one
    /// run.
    /// </summary>
    readonly Dictionary<string, TaskCompletionSource<MigrationUnitResult>> taskCompletions = [];
    readonly int maxRetries = config.maxRetryDownloads;
    /// <summary>
    /// At least 1: with 0 no download would start, and DownloadAll would cancel every unit.
    /// </summary>
    readonly int maxParallel = Math.Max(1, config.maxParallelDownloads);

    /// <returns>One for each unit, in their order.</returns>
    public IEnumerable<Task<MigrationUnitResult>> StartDownloads(
        Action completed, Action<MigrationUnitResult>? heard, CancellationToken cancellation)
    {
        foreach (var unit in migrationUnits)
            taskCompletions.Add(unit, new());
        DownloadAll(completed, heard, cancellation).Forget();
        // In the order of the units, whichever download ends first.
        return [.. migrationUnits.Select(unit => taskCompletions[unit].Task)];
    }

    async Task DownloadAll(Action completed, Action<MigrationUnitResult>? heard, CancellationToken cancellation)
    {
        // The index of the next unit to start. With five units and a limit of 2, units 0 and 1
        // start together and unit 2 follows when either ends.
        var next = Math.Min(maxParallel, migrationUnits.Length);
        var running = migrationUnits[..next].Select(unit => Download(unit, completed, heard, cancellation)).ToList();
        while (running.Count > 0)
        {
            var done = await Task.WhenAny(running);
            running.Remove(done);
            // Checked before the await, which would throw for a cancelled download and skip the
            // loop below that releases the waiting callers.
            if (cancellation.IsCancellationRequested || done.IsCanceled)
                break;
            var result = await done;
            taskCompletions[result.unit].SetResult(result);
            if (next < migrationUnits.Length)
                running.Add(Download(migrationUnits[next++], completed, heard, cancellation));
        }

        // Whoever waits for a unit that doesn't come any more must not wait for ever.
        foreach (var left in taskCompletions.Values)
            left.TrySetCanceled(cancellation);
    }

    async Task<MigrationUnitResult> Download(
        string unit, Action completed, Action<MigrationUnitResult>? heard, CancellationToken cancellation)
    {
        // Travels with the result through the upload, so the duration in the final event covers
        // both halves with their retries.
        var start = (float)Time.RealtimeSinceStartup;
        MigrationUnitResult result;
        try
        {
            Log.Info("[MIGRATION] Start downloading unit " + unit);
            var data = await UnitRetry.Run("downloading unit " + unit, maxRetries, () => client.DownloadMigrationUnit(unit), cancellation);
            Log.Info($"[MIGRATION] Done downloading unit {unit} (elapsed: {Time.RealtimeSinceStartup - start:0.0})");
            completed();
            result = new(unit, data, true, null, start);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error($"[MIGRATION] Error downloading unit {unit}: {error.Message}");
            result = new(unit, null, false, error, start);
        }

        heard?.Invoke(result);
        return result;
    }
}

/// <summary>Hands what was fetched to the game's server, a few at once.</summary>
sealed class Uploader(IBackendMigrationClient client, Session session, MigrationConfig config)
{
    readonly int maxRetries = config.maxRetryUploads;
    /// <summary>
    /// At least 1 here too: with 0, StartUploads would wait for a running upload before there is
    /// one.
    /// </summary>
    readonly int maxParallel = Math.Max(1, config.maxParallelUploads);

    /// <returns>All results, with those of failed downloads.</returns>
    public async Task<List<MigrationUnitResult>> StartUploads(
        IEnumerable<Task<MigrationUnitResult>> downloads, Action completed, Action<MigrationUnitResult>? heard,
        CancellationToken cancellation)
    {
        var (results, running) = (new List<MigrationUnitResult>(), new List<Task<MigrationUnitResult>>());
        foreach (var download in downloads)
        {
            // Units are taken in order, so a slow download holds back later ones that are ready. A
            // cancelled download throws here and ends the uploads.
            var fetched = await download;
            cancellation.ThrowIfCancellationRequested();
            if (!fetched.success)
            {
                // Passed on without calling heard, as the Downloader's own listener has been told
                // of it.
                results.Add(fetched);
                continue;
            }

            // Waits for a free place before starting another upload, so no more than maxParallel
            // run at once.
            while (running.Count >= maxParallel)
                await Collect();
            running.Add(Upload(fetched, completed, heard, cancellation));
        }

        while (running.Count > 0)
            await Collect();
        return results;

        // Takes whichever upload ends first, so the results come in order of completion, not of
        // the units.
        async Task Collect()
        {
            var done = await Task.WhenAny(running);
            cancellation.ThrowIfCancellationRequested();
            running.Remove(done);
            results.Add(await done);
        }
    }

    async Task<MigrationUnitResult> Upload(
        MigrationUnitResult fetched, Action completed, Action<MigrationUnitResult>? heard, CancellationToken cancellation)
    {
        MigrationUnitResult result;
        try
        {
            Log.Info("[MIGRATION] Start uploading unit " + fetched.unit);
            var start = Time.RealtimeSinceStartup;
            // The upload returns nothing; true is there only because Run needs a value.
            await UnitRetry.Run("uploading unit " + fetched.unit, maxRetries, async () =>
            {
                await client.UploadMigrationUnit(session, fetched.data!);
                return true;
            }, cancellation);
            Log.Info($"[MIGRATION] Done uploading unit {fetched.unit} (elapsed: {Time.RealtimeSinceStartup - start:0.0})");
            completed();
            // The outcome goes on without the unit's data, since callers read only success, error
            // and times.
            result = fetched with { data = null };
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error($"[MIGRATION] Error uploading unit {fetched.unit}: {error.Message}");
            result = new(fetched.unit, null, false, error, fetched.startTime);
        }

        heard?.Invoke(result);
        return result;
    }
}
