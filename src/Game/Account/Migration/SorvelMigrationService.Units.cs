/*
 * Copies an account's units from the earlier backend to the game's server and reports on each.
 * MigrateData moves the unit of highest priority first and stops if that fails; the others then
 * pass through a Downloader and an Uploader that work at the same time. Their failures don't throw
 * here but come back in the results, for the caller to judge.
 */
namespace Harbinet.Account;

// The units of data in which an account travels: the most important alone, then all others side by side.
public sealed partial class SorvelMigrationService
{
    async Task<List<MigrationUnitResult>> MigrateData(
        Session session, MigrationStatus status, IProgress<float> progressReporter, CurrentMigration run, CancellationToken cancellation)
    {
        var migrated = status.unitsMigrated.ToHashSet();
        // The sort is stable, so units of equal priority keep the order of the config. The first
        // is the main unit.
        string[] units = [.. status.config.allUnits.OrderByDescending(static unit => unit.priority).Select(static unit => unit.name!)];
        // A download and an upload each.
        var (opCount, totalOps) = (2 * migrated.Count, 2f * units.Length);
        // With four units of which one is moved, opCount starts at 2 and totalOps is 8: the first
        // report is 0.25. A failed step isn't counted, so the value then ends below 1.
        void Report() => progressReporter.Report(totalOps == 0 ? 1 : opCount / totalOps);
        void Step()
        {
            opCount++;
            Report();
        }

        Report();
        MigrationUnitResult? main = null;
        if (units.Length > 0 && !migrated.Contains(units[0]))
        {
            main = await MigrateUnit(session, units[0], Step, cancellation);
            SendUnit(run, main);
            if (!main.success)
                throw new MigrationException(
                    "Failed to migrate main unit", ErrorCodes.MainMigrationUnitFailed, retryable: false, main.error);
            run.muCompleted++;
            migrated.Add(units[0]);
        }

        // Only failed downloads are sent from here. The Uploader passes them on without calling
        // its own listener, and a unit that was fetched is sent once its upload has ended.
        var downloads = new Downloader(GSClient, units.Where(unit => !migrated.Contains(unit)), status.config)
            .StartDownloads(Step, result =>
            {
                if (!result.success)
                    SendUnit(run, result);
            }, cancellation);
        var results = await new Uploader(BackendClient, session, status.config).StartUploads(downloads, Step, result =>
        {
            run.muCompleted += result.success ? 1 : 0;
            SendUnit(run, result);
        }, cancellation);
        if (main is not null)
            results.Add(main);
        return results;
    }

    /// <summary>One try at each step.</summary>
    static async Task<MigrationUnitResult> MigrateUnit(Session session, string unit, Action completed, CancellationToken cancellation)
    {
        // No listener is given, as MigrateData sends the main unit's event itself.
        var downloads = new Downloader(GSClient, [unit], new()).StartDownloads(completed, null, cancellation);
        return (await new Uploader(BackendClient, session, new()).StartUploads(downloads, completed, null, cancellation)).FirstOrDefault()
            ?? new(unit, null, false, new InvalidOperationException("Unknown error while migrating " + unit),
                (float)Time.RealtimeSinceStartup);
    }

    void SendUnit(CurrentMigration run, MigrationUnitResult result)
    {
        var status = result.success ? MigrationMigrateitem_Status.succeeded : MigrationMigrateitem_Status.pending;
        var item = MigrationMigrateitem.Get(
            MigrationMigrateitem_ItemType.unit, result.unit, status, CurrentMigration.DurationSince(result.startTime));
        SendEvent(run, item with { reason = result.error?.Message });
    }
}
