using Harbinet.Backend;

namespace Harbinet.Account;

// The units of data in which an account travels.
public sealed partial class SorvelMigrationService
{
    Task<MigrationUnitResult[]> MoveUnits(Session session, MigrationStatus status, IProgress<float> progress, CurrentMigration run, CancellationToken cancellation) =>
        throw new NotSupportedException("Data of an earlier backend can't be carried yet.");
}
