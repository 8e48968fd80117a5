namespace Harbinet.Account;

/// <summary>
/// A login without a player, for which the earlier backend has nobody either: whichever player it gets is marked as moved. A login that is
/// worth more than the device takes the player along, and the device goes on as a new guest.
/// </summary>
public sealed class SetMigratedAuthHandleWrapper(IAuthenticationHandle handle, IBackendMigrationClient client) : IAuthenticationHandle
{
    /// <summary>Only where the wrapped login can't hold it.</summary>
    Session? _session;

    public IAuthenticationProvider Provider => handle.Provider;

    public bool IsRegistered => _session is not null || handle.IsRegistered;

    public AuthenticationUser? User => _session is { } own ? new(own.UserId, own.Username, own.AuthToken) : handle.User;

    public Session? Session
    {
        get => _session ?? handle.Session;
        set => _session = value;
    }

    public string SocialId => handle.SocialId;

    public string Token => handle.Token;

    public string AuthCode => handle.AuthCode;

    public void SwitchToUser(bool remember)
    {
        handle.SwitchToUser(remember);
        SetMigrated().Forget();
    }

    public Task ConnectToCurrentUser(bool remember) => Connect(Services.Get<ISorvelClient>().CurrentSession
        ?? throw new InvalidOperationException("Cannot connect to current user: No user is currently authenticated."), remember);

    public Task ConnectToUser(Session session) => Connect(session, remember: false);

    public async Task ConnectToNewUser(bool switchUser, bool remember)
    {
        await handle.ConnectToNewUser(switchUser, remember);
        // A start goes on meanwhile: whoever was not marked is marked by the next one.
        SetMigrated().Forget();
    }

    public Task DisconnectFromUser() => handle.DisconnectFromUser();

    /// <summary>Never fails: the next sign-in marks the player instead.</summary>
    public async Task SetMigrated(Session? session = null)
    {
        try
        {
            await client.SetMigrated(session ?? Session!);
        }
        catch (Exception error)
        {
            Log.Info($"[MIGRATION] The player was not marked as moved: {error.Message}");
        }
    }

    async Task Connect(Session session, bool remember)
    {
        if (Session?.UserId == session.UserId)
        {
            Log.Warning("Cannot link Authentication to user: Authentication already linked to same user.");
            return;
        }

        if (IsRegistered)
            throw new InvalidOperationException("Cannot link Authentication to user: Authentication already linked to different user.");
        await Provider.LinkAuthenticationFunction(session, Token, null, default);
        SetSession(session);
        // At once: whatever happens from here on, the next start must find this player and not the device's new guest.
        if (remember)
            DefaultAuthenticationProvider.LastAuthenticationData = GetAuthData();
        var marked = SetMigrated(session);
        if (Provider.MustDisconnectDevice)
            await GiveDeviceToGuest(session);
        await marked;
    }

    /// <summary>The login holds already, so a failure only leaves the device with the player until it signs out.</summary>
    async Task GiveDeviceToGuest(Session player)
    {
        try
        {
            var device = await Services.Get<IAccountService>().Authenticate(DeviceAuthenticationProvider.Name);
            if (device.User?.UserId != player.UserId)
                return;
            await device.DisconnectFromUser();
            await device.ConnectToNewUser(switchUser: false, remember: false);
            await SetMigrated(device.Session);
        }
        catch (Exception error)
        {
            Log.Warning($"[MIGRATION] The device has not become a guest's: {error.Message}");
        }
    }

    SerializedAuthenticationData GetAuthData() =>
        (handle as AbstractAuthenticationHandle)?.SerializedAuthenticationData ?? new(Provider.AccountType, []);

    void SetSession(Session session)
    {
        if (handle is AbstractAuthenticationHandle own)
            own.Session = session;
        else
            _session = session;
    }
}
