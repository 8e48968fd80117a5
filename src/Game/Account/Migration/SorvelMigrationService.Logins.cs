/*
 * Links the logins that the backend expects for a moved player to the player's session.
 * ConnectAuthentications goes through the list, ConnectAuth repeats the sign-in for one login
 * until the right account comes or the player gives up, and Link attaches the handle to the
 * player. Link marks the shared ExpectedAuthMethod as connected and counts it in the run, so a
 * later pass over the same list leaves it out. A login that belongs to another player ends the
 * whole run with an exception.
 */
namespace Harbinet.Account;

// The logins by which a player was known to the earlier backend.
public sealed partial class SorvelMigrationService
{
    /// <summary>Links what is expected and not connected yet, one after the other. Each needs the player to sign in with it here.</summary>
    /// <returns>The first that was linked, if any.</returns>
    async Task<IAuthenticationHandle?> ConnectAuthentications(
        Session session, IEnumerable<ExpectedAuthMethod>? expected, CurrentMigration run, CancellationToken cancellation)
    {
        if (expected is null)
            return null;
        IAuthenticationHandle? first = null;
        // The list is fixed by ToArray before the first link, as Link changes the very flag that
        // the filter reads.
        foreach (var login in expected.Where(static login => !login.connected).ToArray())
            if (Auth.IsAvailable(login.authType!))
            {
                var linked = await ConnectAuth(session, login, run, cancellation);
                first ??= linked;
            }
            else
                SendLogin(run, login, MigrationMigrateitem_Status.pending, 0, "Unavailable on current platform");
        // Runs on its own once the links are done: sign-in neither waits for the answer nor fails
        // with it.
        CheckAuthentications(session).Forget();
        return first;
    }

    /// <returns>Nothing when the player would rather go on without this login.</returns>
    async Task<IAuthenticationHandle?> ConnectAuth(
        Session session, ExpectedAuthMethod login, CurrentMigration run, CancellationToken cancellation)
    {
        await UX.ConnectAuthenticationNotice(login);
        while (true)
        {
            // Taken anew for each try, so the reported duration leaves out earlier tries and the
            // time the player spent on the failure screen.
            var start = (float)Time.RealtimeSinceStartup;
            long Elapsed() => CurrentMigration.DurationSince(start);
            IAuthenticationHandle? handle = null;
            Log.Info($"[MIGRATION] Linking {login.authType} to {session.UserId}");
            try
            {
                // Whatever is thrown here, a cancelled sign-in included, counts as a failed try
                // and leads to the question below. A cancellation of the whole run is told apart
                // by the token, which is checked right after.
                handle = await Auth.Authenticate(login.authType!, login.parameters);
            }
            catch (Exception error)
            {
                SendLogin(run, login, MigrationMigrateitem_Status.pending, Elapsed(), "Auth failed: " + error.Message);
            }

            cancellation.ThrowIfCancellationRequested();
            if (handle is not null && handle.SocialId == login.socialId)
            {
                // Stands outside the try block: a failure in Link leaves the loop, and the player
                // isn't asked to sign in again.
                await Link(handle, session, login, run, Elapsed);
                return handle;
            }

            if (handle is not null)
            {
                Log.Warning($"[MIGRATION] {login.authType}: {login.socialId} was expected, but it is {handle.SocialId}");
                SendLogin(run, login, MigrationMigrateitem_Status.pending, Elapsed(),
                    $"Wrong account. Expected: {login.socialId}, actual: {handle.SocialId}");
            }

            var next = UX.ConnectAuthenticationFailed(login, handle?.SocialId);
            // The reset runs while the player is still deciding, but both must end before the next
            // round, or a new sign-in could start in the middle of the reset.
            await Task.WhenAll(next, Auth.ResetAuthentication(login.authType!));
            if (!await next)
                return null;
        }
    }

    async Task Link(IAuthenticationHandle handle, Session session, ExpectedAuthMethod login, CurrentMigration run, Func<long> elapsed)
    {
        // Three cases: a login of another player is refused, one without a player is linked, and
        // one that is this player's already is just counted, without an event.
        if (handle.IsRegistered && handle.User!.UserId != session.UserId)
        {
            var reason = $"Already connected to {handle.User.UserId}";
            SendLogin(run, login, MigrationMigrateitem_Status.failed, elapsed(), reason);
            // Kept, the login would end the next try too. Asked anew, the player can go on without it.
            await ServiceLocator.SocialManager.DropLogin();
            throw new MigrationException($"{login.authType} {login.socialId} can't be linked to {session.UserId}. {reason}",
                ErrorCodes.AuthenticationAlreadyConnected, retryable: false);
        }

        var isNew = !handle.IsRegistered;
        if (isNew)
            await handle.ConnectToUser(session);
        login.connected = true;
        run.authCompleted++;
        if (isNew)
            SendLogin(run, login, MigrationMigrateitem_Status.succeeded, elapsed());
    }

    /// <summary>A player whom nothing leads to would be lost with the next start.</summary>
    static async Task CheckAuthentications(Session session)
    {
        var account = await Services.Get<ISorvelClient>().GetAccountAsync(session);
        if (account.providers.Length == 0 && account.devices.Length == 0)
            Log.Error($"User {session.UserId} is not connected to any authentication!");
    }

    void SendLogin(
        CurrentMigration run, ExpectedAuthMethod login, MigrationMigrateitem_Status status, long duration, string? reason = null) =>
        SendEvent(
            run, MigrationMigrateitem.Get(MigrationMigrateitem_ItemType.auth, login.authType!, status, duration) with { reason = reason });
}
