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

    /// <returns>Whether to try again. Otherwise the move goes on without this login.</returns>
    /// <param name="actualSocialId">Whose login it was instead, if anybody's.</param>
    Task<bool> ConnectAuthenticationFailed(AuthMethod authenticationToConnect, string? actualSocialId);

    /// <param name="progress">Reports from 0 to 1.</param>
    void StartDataMigration(Progress<float> progress);

    Task MigrationSuccessful();

    Task MigrationFailed();

    /// <summary>
    /// Somebody else here has the earlier account, and the player goes on with their own. Completes when they have read it.
    /// </summary>
    Task TellOfOtherPlayer();

    /// <summary>The players of the earlier backend whom this device has held, and who haven't moved.</summary>
    Task<DevicePlayer[]> GetDeviceMigrationData();

    void InstantiatePopup(Transform? canvas);

    void OpenDeviceMigrationWindow(DevicePlayer[] players);
}
