/*
 * Signs a player in and, where the earlier server knows the login, moves that account to the
 * game's backend. AuthenticateAndMigrate goes through Migrate and SignInToLegacy to
 * MigrateLegacyAccount, which MigrateGSUser enters directly. There the order counts: find the
 * player, ask for consent, link logins, carry the data, and only then mark both sides as moved.
 * One CurrentMigration goes through all steps of a call and gathers the ids and counts. Failures
 * end in Fail, while a cancellation, such as the player's refusal, passes through without a
 * report.
 */
namespace Harbinet.Account;

/// <summary>
/// Every sign-in passes here: a player whom the earlier backend still holds is moved on the way. The logins that such a player had are
/// linked in SorvelMigrationService.Logins.cs, the data are carried in SorvelMigrationService.Units.cs.
/// </summary>
public sealed partial class SorvelMigrationService : LazyScriptableService<SorvelMigrationService>
{
    /// <summary>What a player who would rather not move now has answered.</summary>
    public const string Declined = "User cancelled";

    const string LegacyLogin = "Gamaserin";

    static IGamaSerinMigrationClient GSClient => Services.Get<IGamaSerinMigrationClient>();

    static IBackendMigrationClient BackendClient => Services.Get<IBackendMigrationClient>();

    static IAccountService Auth => Services.Get<IAccountService>();

    static IMigrationUX UX => Services.Get<IMigrationUX>();

    /// <returns>The login to go on with. One without a player yet marks the player that it gets as moved.</returns>
    public async Task<IAuthenticationHandle> AuthenticateAndMigrate(
        string authProvider, string[] parameters, CancellationToken cancellation = default)
    {
        var run = new CurrentMigration();
        try
        {
            return await Migrate(authProvider, parameters, run, cancellation);
        }
        catch (MigrationException error)
        {
            // Migrate turns unexpected errors into MigrationException once the login is there, so
            // this one type is enough here. Other errors of the first sign-in itself, before any
            // migration has begun, pass by unreported.
            await Fail(run, error);
            throw;
        }
    }

    /// <summary>Moves an earlier account that is held already.</summary>
    public async Task<IAuthenticationHandle> MigrateGSUser(GSUser gsUser, CancellationToken cancellation = default)
    {
        var run = new CurrentMigration();
        try
        {
            return await MigrateLegacyAccount(gsUser, null, run, cancellation);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // Nothing wraps errors on this way, so all but cancellations are caught and go on to
            // the caller as they are.
            await Fail(run, error);
            throw;
        }
    }

    protected override SorvelMigrationService CreateInstance() => this;

    async Task Fail(CurrentMigration run, Exception error)
    {
        Log.Error($"Migration failed: {error}");
        SendEvent(run, MigrationEndmigration.Get(MigrationEndmigration_Status.pending, run.GetDuration()).WithReason(error.Message));
        await UX.MigrationFailed();
    }

    async Task<IAuthenticationHandle> Migrate(
        string authProvider, string[] parameters, CurrentMigration run, CancellationToken cancellation)
    {
        Log.Info($"[MIGRATION] Signing in with {authProvider}");
        // Outside the try block on purpose of order: the handlers below need the handle, and a
        // failed sign-in is no failed migration.
        var handle = await Auth.Authenticate(authProvider, parameters);
        cancellation.ThrowIfCancellationRequested();
        var isHalfMoved = false;
        Log.Info($"[MIGRATION] {handle.Provider.AccountType}: {(handle.IsRegistered ? "has a player" : "has no player yet")}");
        try
        {
            if (handle.IsRegistered)
            {
                run.backendId = handle.User!.UserId;
                var status = await BackendClient.GetMigrationStatus(handle.Session!, null);
                run.gsId = status.gsUserId ?? "";
                run.Count(status);
                // True when an earlier account is known and units are missing: 3 of 5 gives true,
                // 5 of 5 false. It keeps the end of this method from marking such a player as
                // moved when the earlier server doesn't know the login used today.
                isHalfMoved = run.gsId.Length > 0 && run.muCompleted < run.muTotal;
                cancellation.ThrowIfCancellationRequested();
                if (status.migrated)
                {
                    // The data are across already, so just the missing logins are asked for.
                    // Whatever gets linked, the player goes on with the login they came with.
                    await ConnectAuthentications(handle.Session!, status.expectedAuthentications, run, cancellation);
                    return handle;
                }
            }

            var gsUser = await SignInToLegacy(new() { authType = handle.Provider.AccountType, socialId = handle.SocialId }, handle.Token);
            return await MigrateLegacyAccount(gsUser, handle, run, cancellation);
        }
        catch (GSAuthException error) when (error.Code == ErrorCodes.GsUserNotFound)
        {
            // Not an error: the earlier server has no account for this login. Control goes on
            // below the try block.
            Log.Info("[MIGRATION] " + error.Message);
        }
        catch (MigrationException error) when (error.Code == ErrorCodes.AuthenticationAlreadyConnected
            && handle.IsRegistered && handle.User!.UserId != run.backendId)
        {
            // Every try would end here, and keep the login's own player out.
            SendEvent(run, MigrationEndmigration.Get(MigrationEndmigration_Status.pending, run.GetDuration()).WithReason(error.Message));
            // backendId began as this login's own player and differs only once
            // MigrateLegacyAccount has found another one behind the earlier account. The exception
            // ends here and never reaches Fail, which is why the event is sent by hand. The same
            // code with equal ids means that some other login was refused, and that one is passed
            // on.
            await UX.TellOfOtherPlayer();
        }
        catch (Exception error) when (error is not (MigrationException or OperationCanceledException))
        {
            throw new MigrationException("Unknown error during migration", ErrorCodes.UnknownError, retryable: false, error);
        }

        // There is nothing to move, now or later.
        if (!handle.IsRegistered)
            return new SetMigratedAuthHandleWrapper(handle, BackendClient);
        // What hasn't come yet waits for a login that the earlier server knows.
        if (!isHalfMoved)
            await BackendClient.SetMigrated(handle.Session!);
        return handle;
    }

    async Task<GSUser> SignInToLegacy(AuthMethod method, string token)
    {
        GSUser? user;
        try
        {
            // Two outcomes must stay apart: null means that there is no such account, an exception
            // that the question wasn't answered. Taken for one another, a server failure would get
            // a player marked as moved whose data are still waiting.
            user = await GSClient.Authenticate(method, token);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            var trace = error.StackTrace ?? "";
            // At most 250 letters of the trace are sent. Math.Min is needed because a range beyond
            // the end of a shorter trace would throw.
            SendEvent(Analytics.Events.LogIssue.GetWith(
                $"{error.Message}\n{trace[..Math.Min(trace.Length, 250)]}", "MigrationApi Authentication"));
            throw new GSAuthException("GS auth failed", ErrorCodes.GsAuthenticationException, retryable: false, error);
        }

        return user ?? throw new GSAuthException("GS user not found", ErrorCodes.GsUserNotFound, retryable: false);
    }

    /// <param name="handle">The login that led here, if any.</param>
    async Task<IAuthenticationHandle> MigrateLegacyAccount(
        GSUser gsUser, IAuthenticationHandle? handle, CurrentMigration run, CancellationToken cancellation)
    {
        run.gsId = gsUser.id ?? "";
        var gsHandle = await FindOrMakePlayer(gsUser, handle, cancellation);
        // Replaces the id that Migrate may have set from the sign-in login. Its handler for logins
        // connected elsewhere relies on this new value.
        run.backendId = gsHandle.User!.UserId;
        // Can only happen when the earlier account had its player before: FindOrMakePlayer would
        // otherwise have connected it to this login's player. Checked before anything is linked or
        // copied.
        if (handle is { IsRegistered: true } && handle.User!.UserId != run.backendId)
        {
            var message = $"The legacy player {gsUser.id} was expected to be {run.backendId}, but the login {handle.Provider.AccountType} "
                + $"{handle.SocialId} is connected to {handle.User.UserId}";
            Log.Warning("[MIGRATION] " + message);
            throw new MigrationException(message, ErrorCodes.AuthenticationAlreadyConnected, retryable: false);
        }

        var status = await BackendClient.GetMigrationStatus(gsHandle.Session!, gsUser.authentications);
        run.Count(status);
        cancellation.ThrowIfCancellationRequested();
        // A refusal throws, so nothing is finalized, linked or copied. The earlier account is
        // connected to its player by then and stays so.
        if (!status.migrated)
            await AskToStart(gsUser, run);
        // Started now to run while the player links logins, and awaited further down, since no
        // unit may be fetched before it has ended.
        var finalize = status.migrated || gsUser.finalized ? Task.CompletedTask : GSClient.FinalizePlayerState();

        // Goes before ConnectAuthentications: once marked as connected, this login isn't asked for
        // a second time.
        if (handle is { IsRegistered: false })
            await LinkSignInLogin(handle, gsHandle, status, run);
        var connected = await ConnectAuthentications(gsHandle.Session!, status.expectedAuthentications, run, cancellation);
        // The login that led here comes first if it belongs to this player, then the first one
        // linked just now, and last the earlier account's own.
        var chosen = handle is { IsRegistered: true } && handle.User!.UserId == gsHandle.User.UserId ? handle : connected ?? gsHandle;
        if (status.migrated)
            return chosen;

        await finalize;
        cancellation.ThrowIfCancellationRequested();
        var progress = new Progress<float>();
        UX.StartDataMigration(progress);
        // All units have ended by now, so one failure doesn't stop the others. Any failure keeps
        // both servers from being told that the move is done; only the first error goes along as
        // the cause.
        var failed = (await MigrateData(gsHandle.Session!, status, progress, run, cancellation)).FindAll(static result => !result.success);
        if (failed is [var first, ..])
            throw new MigrationException($"Data migration failed: {failed.Count} migration units failed",
                ErrorCodes.DataMigrationFailed, retryable: false, first.error);
        await Task.WhenAll(GSClient.SetMigrated(gsHandle.User.UserId), BackendClient.SetMigrated(gsHandle.Session!));

        // The screen is opened first and awaited last, so the event goes out with a duration that
        // doesn't include the time the player looks at it.
        var shown = UX.MigrationSuccessful();
        SendEvent(run, MigrationEndmigration.Get(MigrationEndmigration_Status.succeeded, run.GetDuration()));
        await shown;
        return chosen;
    }

    /// <summary>
    /// The player who holds the earlier account here. The earlier backend's own token proves it: the account's id travels in analytics.
    /// </summary>
    async Task<IAuthenticationHandle> FindOrMakePlayer(GSUser gsUser, IAuthenticationHandle? handle, CancellationToken cancellation)
    {
        var gsHandle = await Auth.Authenticate(LegacyLogin, gsUser.id ?? "");
        cancellation.ThrowIfCancellationRequested();
        if (gsHandle.IsRegistered)
            return gsHandle;
        // A sign-in login with a player gets the earlier account added to that player. Without
        // one, a new player is made, and the sign-in login itself is linked later by
        // LinkSignInLogin.
        if (handle is { IsRegistered: true })
            await gsHandle.ConnectToUser(handle.Session!);
        else
            await gsHandle.ConnectToNewUser(switchUser: false, remember: false);
        return gsHandle;
    }

    async Task AskToStart(GSUser gsUser, CurrentMigration run)
    {
        // Called without waiting, so that the event tells of the question even if the player never
        // answers.
        var answer = UX.ConfirmStartMigration(gsUser);
        SendEvent(run, MigrationShowpopup.Get());
        if (!await answer)
        {
            SendEvent(run, MigrationDelaymigration.Get());
            // A cancellation, not a failure: the handlers up the chain let this type through, so
            // neither the failure event nor the failure screen follows.
            throw new OperationCanceledException(Declined);
        }

        SendEvent(run, MigrationStartmigration.Get());
    }

    async Task LinkSignInLogin(IAuthenticationHandle handle, IAuthenticationHandle gsHandle, MigrationStatus status, CurrentMigration run)
    {
        var start = (float)Time.RealtimeSinceStartup;
        var own = new AuthMethod { authType = handle.Provider.AccountType, socialId = handle.SocialId };
        // A login that isn't expected, or is connected already, is left alone. The caller then
        // goes on with another handle unless this one has the player.
        if (Array.Find(status.expectedAuthentications, entry => !entry.connected && entry.Equals(own)) is not { } expected)
            return;
        await handle.ConnectToUser(gsHandle.Session!);
        expected.connected = true;
        run.authCompleted++;
        SendEvent(run, MigrationMigrateitem.Get(
            MigrationMigrateitem_ItemType.auth, expected.authType!, MigrationMigrateitem_Status.succeeded,
            CurrentMigration.DurationSince(start)));
    }
}
