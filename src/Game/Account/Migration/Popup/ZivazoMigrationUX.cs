namespace Harbinet.Account;

/// <summary>Opens the popup of a move when the player must be asked, and carries questions and answers between it and the move.</summary>
public sealed class ZivazoMigrationUX : ScriptableService<IMigrationUX>, IMigrationUX
{
    ZivazoMigrationFlowManager? migrationPopup;
    TaskCompletionSource<bool>? migrationTask;

    public SceneEvent OnMigrationPopupOpened { get; } = new();

    public SceneEvent OnMigrationPopupClosed { get; } = new();

    ZivazoMigrationFlowManager? Popup => migrationPopup.OrNull();

    public override IMigrationUX Get() => this;

    public Task<bool> ConfirmStartMigration(GSUser userToMigrate)
    {
        InstantiatePopup();
        return Popup!.AskToStart(userToMigrate);
    }

    /// <summary>The login sheet speaks for itself.</summary>
    public Task ConnectAuthenticationNotice(AuthMethod authenticationToConnect)
    {
        ServiceLocator.LoginService.ExpectsLogin = true;
        return Task.CompletedTask;
    }

    public async Task<bool> ConnectAuthenticationFailed(AuthMethod authenticationToConnect, string? actualSocialId)
    {
        // Without a popup nobody could answer.
        if (Popup is null)
            return false;
        var isAgain = await MigrationFlow.SocialLoginError("login_kind_password".GetLocalization());
        if (authenticationToConnect.authType == FacebookAuthenticationProvider.Name)
            ServiceLocator.LoginService.LogOut();
        return isAgain;
    }

    public void StartDataMigration(Progress<float> progress)
    {
        if (Popup is { } popup)
            popup.Follow(migrationTask = new(), progress);
    }

    public Task MigrationSuccessful() => End(true);

    /// <summary>The popup waits for an outcome even if no data have travelled, and its bar would stay for ever.</summary>
    public Task MigrationFailed()
    {
        if (migrationTask is null or { Task.IsCompleted: true })
            StartDataMigration(new());
        return End(false);
    }

    public Task TellOfOtherPlayer()
    {
        var read = new TaskCompletionSource();
        FrontDialog.Open("Moved elsewhere", static () => NoticeShape, close => NoticePanel(
            "moving-failed", "moving_elsewhere_title".GetLocalization(), null,
            NoticeText("moving_elsewhere".GetLocalization()),
            SunButton("moving_play".GetLocalization(), () =>
            {
                close();
                read.TrySetResult();
            }).Named("understood")), canDismiss: false);
        return read.Task;
    }

    public async Task<DevicePlayer[]> GetDevicePlayers()
    {
        if (Services.Get<ISorvelClient>().CurrentSession is not { } session)
            return [];
        var players = await Services.Get<IBackendMigrationClient>().GetDevicePlayers(session, includeMigrated: false);
        return [.. players.Select(static player =>
            new DevicePlayer(player.id ?? "", player.displayName ?? "", player.social ?? "", player.level, player.migrated))];
    }

    public Task<DevicePlayer[]> GetDeviceMigrationData() => GetDevicePlayers();

    public void InstantiatePopup(Transform? canvas = null)
    {
        if (Popup is not null)
            return;
        OnMigrationPopupOpened.Invoke();
        migrationPopup = MigrationPopupLook.Open<ZivazoMigrationFlowManager>();
        CheckClosed(migrationPopup).Forget();
    }

    public void OpenDeviceMigrationWindow(DevicePlayer[] players) => MigrationFlow.SetDevicePlayers(players);

    Task End(bool isSuccess)
    {
        migrationTask?.TrySetResult(isSuccess);
        return Task.CompletedTask;
    }

    async Task CheckClosed(ZivazoMigrationFlowManager popup)
    {
        await popup.PopupClosed;
        OnPopupClosed(popup);
    }

    void OnPopupClosed(ZivazoMigrationFlowManager popup)
    {
        if (popup.IsPresent())
            EngineObject.Destroy(popup.SceneObject);
        migrationPopup = null;
        OnMigrationPopupClosed.Invoke();
    }
}
