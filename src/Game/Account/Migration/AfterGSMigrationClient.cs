using Harbinet.Foundation;

namespace Harbinet.Account;

/// <summary>Speaks to one earlier backend, as one player at a time.</summary>
public sealed class AfterGSMigrationClient : ScriptableService<IGamaSerinMigrationClient>, IGamaSerinMigrationClient
{
    public string endPoint = "";
    public string serverKey = "";

    GSUser? current;
    GTSession? session;

    public bool IsConnected => session is not null;

    /// <summary>Proves the login to the game's server as well.</summary>
    internal string? Token => session?.token;

    GTSession Session => session ?? throw new InvalidOperationException("Need authentication before moving forward...");

    public override IGamaSerinMigrationClient Get() => this;

    public void Disconnect() => (current, session) = (null, null);

    public async Task<GSUser?> Authenticate(AuthMethod authMethod, string token)
    {
        // Codes are given out by the game's own server alone.
        if (authMethod.authType == HarbinetIdAuthenticationProvider.Name)
            return null;
        var answer = authMethod.authType switch
        {
            "Device" => await GTApi.AuthenticateDevice(serverKey, endPoint, token),
            "Facebook" => await AuthenticateFacebook(token),
            "Apple" => await GTApi.AuthenticateApple(serverKey, endPoint, token),
            var other => throw new NotSupportedException($"The earlier backend knows no login of the kind {other}."),
        };
        if (answer is { HasErrors: true, ResponseCode: GTResponse.ERROR_CODE_USER_NOT_FOUND })
            return null;
        try
        {
            session = RecordJson.Read<GTSession>(answer.Require());
            return current = await GetUser();
        }
        finally
        {
            if (current is null)
                Disconnect();
        }
    }

    public Task<GSUser> GetUser() => GTApi.GetUser(Session, endPoint);

    public Task FinalizePlayerState()
    {
        // Fails when nobody is signed in.
        _ = Session;
        current!.finalized = true;
        return Task.CompletedTask;
    }

    public Task<string> DownloadMigrationUnit(string unitName) => GTApi.DownloadMigrationUnit(Session, endPoint, unitName);

    public async Task SetMigrated(string newUserId)
    {
        await GTApi.SetMigrated(Session, endPoint);
        current!.migrated = true;
        Disconnect();
    }

    /// <summary>A token that the plain login won't take may be one of the limited login.</summary>
    async Task<GTResponse> AuthenticateFacebook(string token)
    {
        var answer = await GTApi.AuthenticateFacebook(serverKey, endPoint, token);
        return answer is { HasErrors: true, ResponseCode: not GTResponse.ERROR_CODE_USER_NOT_FOUND }
            ? await GTApi.AuthenticateFacebookLimited(serverKey, endPoint, token)
            : answer;
    }
}

/// <summary>Chooses the earlier backend that belongs to the server on which the game plays.</summary>
public sealed class ZivazoAfterGSMigrationClient : ScriptableService<IGamaSerinMigrationClient>, IGamaSerinMigrationClient
{
    public AfterGSMigrationClient devMigrationClient = OfOwnServer();
    public AfterGSMigrationClient qaMigrationClient = OfOwnServer();
    public AfterGSMigrationClient prodMigrationClient = OfOwnServer();

    AfterGSMigrationClient Chosen => Services.Get<ISorvelConnectionDatabase>().CurrentSetName switch
    {
        SorvelConnectionDatabase.Live => prodMigrationClient,
        SorvelConnectionDatabase.Qa => qaMigrationClient,
        SorvelConnectionDatabase.Dev => devMigrationClient,
        _ => Services.GetIfExists<ISorvelClient>() is { IsLive: false } ? devMigrationClient : prodMigrationClient,
    };

    public override IGamaSerinMigrationClient Get() => Chosen;

    public Task<GSUser?> Authenticate(AuthMethod authMethod, string token) => Chosen.Authenticate(authMethod, token);

    public Task FinalizePlayerState() => Chosen.FinalizePlayerState();

    public Task<string> DownloadMigrationUnit(string unitName) => Chosen.DownloadMigrationUnit(unitName);

    public Task SetMigrated(string newUserId) => Chosen.SetMigrated(newUserId);

    public Task<GSUser> GetUser() => Chosen.GetUser();

    /// <summary>The server that the game plays on reads the earlier database too, if it has one.</summary>
    static AfterGSMigrationClient OfOwnServer() => new() { endPoint = LegacyAddress.Base, serverKey = PlatformSettings.live.apiKey };
}
