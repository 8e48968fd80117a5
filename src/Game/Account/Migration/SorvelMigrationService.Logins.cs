using Harbinet.Backend;

namespace Harbinet.Account;

// The logins by which a player was known to the earlier backend.
public sealed partial class SorvelMigrationService
{
    /// <summary>Links what is expected and not connected yet, one after the other.</summary>
    /// <returns>The first that was linked, if any.</returns>
    Task<IAuthenticationHandle?> LinkLogins(Session session, ExpectedAuthMethod[] expected, CurrentMigration run, CancellationToken cancellation) =>
        expected.Length == 0 ? Task.FromResult<IAuthenticationHandle?>(null)
            : throw new NotSupportedException("Logins of an earlier backend can't be linked yet.");
}
