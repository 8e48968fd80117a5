using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Account;

/// <summary>What the player sees of a move from an earlier backend.</summary>
public interface IMigrationUX
{
    /// <summary>The popup has opened: whoever waits for the move waits for the player now.</summary>
    SceneEvent OnMigrationPopupOpened { get; }

    SceneEvent OnMigrationPopupClosed { get; }

    /// <summary>False when the player would rather not move now.</summary>
    Task<bool> ConfirmStartMigration(GSUser userToMigrate);

    Task ConnectAuthenticationNotice(AuthMethod authenticationToConnect);

    /// <summary>Ends when the next try may begin.</summary>
    /// <param name="actualSocialId">Whose login it was instead, if anybody's.</param>
    Task ConnectAuthenticationFailed(AuthMethod authenticationToConnect, string? actualSocialId);

    /// <param name="progress">Reports from 0 to 1.</param>
    void StartDataMigration(Progress<float> progress);

    Task MigrationSuccessful();

    Task MigrationFailed();

    Task<DevicePlayer[]> GetDeviceMigrationData();

    void InstantiatePopup(Transform canvas);

    void OpenDeviceMigrationWindow(DevicePlayer[] players);
}

/// <summary>Stand-in: until the popup is there, nobody is asked to move, and nobody does.</summary>
public sealed class ZivazoMigrationUX : ScriptableService<IMigrationUX>, IMigrationUX
{
    public SceneEvent OnMigrationPopupOpened { get; } = new();

    public SceneEvent OnMigrationPopupClosed { get; } = new();

    public override IMigrationUX Get() => this;

    public Task<bool> ConfirmStartMigration(GSUser userToMigrate) => Task.FromResult(false);

    public Task ConnectAuthenticationNotice(AuthMethod authenticationToConnect) => Task.CompletedTask;

    public Task ConnectAuthenticationFailed(AuthMethod authenticationToConnect, string? actualSocialId) => Task.CompletedTask;

    public void StartDataMigration(Progress<float> progress) { }

    public Task MigrationSuccessful() => Task.CompletedTask;

    public Task MigrationFailed() => Task.CompletedTask;

    public async Task<DevicePlayer[]> GetDeviceMigrationData()
    {
        if (Services.Get<Backend.ISorvelClient>().CurrentSession is not { } session)
            return [];
        var players = await Services.Get<IBackendMigrationClient>().GetDevicePlayers(session, includeMigrated: false);
        return [.. players.Select(static player => new DevicePlayer(player.id ?? "", player.displayName ?? "", player.social ?? "", player.level, player.migrated))];
    }

    public void InstantiatePopup(Transform canvas) { }

    public void OpenDeviceMigrationWindow(DevicePlayer[] players) { }
}
