using Harbinet.Foundation;

namespace Harbinet.Account;

/// <summary>What the game's server knows of players from an earlier backend. Each call is for the player of the given login.</summary>
public interface IBackendMigrationClient
{
    /// <param name="gsAuthentications">Binds the player to that earlier account; without them the answer tells what is known.</param>
    Task<MigrationStatus> GetMigrationStatus(Session session, SignedAuthentications? gsAuthentications);

    Task UploadMigrationUnit(Session session, string data);

    Task SetMigrated(Session session);

    Task<DevicePlayerInfo[]> GetDevicePlayers(Session session, bool includeMigrated);
}

public sealed class DefaultBackendMigrationClient : ScriptableService<IBackendMigrationClient>, IBackendMigrationClient
{
    public string getMigrationStatusRpcName = MigrationCall.GetStatus;
    public string setMigratedRpcName = MigrationCall.SetMigrated;
    public string uploadMigrationUnitRpcName = MigrationCall.UploadUnit;
    public string getDevicePlayersRpcName = MigrationCall.GetDevicePlayers;
    public float uploadTimeoutSeconds = 10;

    public override IBackendMigrationClient Get() => this;

    public async Task<MigrationStatus> GetMigrationStatus(Session session, SignedAuthentications? gsAuthentications) =>
        (await Call(session, getMigrationStatusRpcName, gsAuthentications is null ? "{}" : RecordJson.Write(gsAuthentications)))
            .Read<MigrationStatus>();

    public async Task UploadMigrationUnit(Session session, string data)
    {
        try
        {
            await Call(session, uploadMigrationUnitRpcName, data).Timeout(TimeSpan.FromSeconds(uploadTimeoutSeconds));
        }
        catch (OperationCanceledException late) when (late.Message == "timeout")
        {
            throw new MigrationException("Migration unit upload timed out", ErrorCodes.MigrationUnitUploadTimeout, retryable: true, late);
        }
    }

    public Task SetMigrated(Session session) => Call(session, setMigratedRpcName, "{}");

    public async Task<DevicePlayerInfo[]> GetDevicePlayers(Session session, bool includeMigrated)
    {
        var request = new GetDevicePlayersRequest { deviceId = Application.DeviceId, includeMigrated = includeMigrated };
        return (await Call(session, getDevicePlayersRpcName, RecordJson.Write(request))).Read<GetDevicePlayersResponse>().players ?? [];
    }

    static Task<RpcAnswer> Call(Session session, string name, string payload) =>
        Services.Get<ISorvelClient>().RpcAsync(session, name, payload);
}
