namespace Harbinet.Account;

/// <summary>Answers the popup for the real move.</summary>
public sealed class ZivazoMigrationFlowManager : Component, IMigrationFlowManager
{
    const string DefaultSubject = "[Zivazo] {0} - Errore durante il trasferimento del profilo";

    const string DefaultBody =
        "Ciao,\nDopo aver trasferito i miei dati sul nuovo server, il gioco non si apre.\nPotete aiutarmi?\n\nLe mie informazioni:"
        + "{0}\n{1}\n{2}\n{3}\n{4}\n{5}{6}";

    readonly TaskCompletionSource<bool> popupClosed = new();
    GSUser? gsUser;
    TaskCompletionSource<bool>? confirmTask, migrationTask;
    Progress<float>? migrationProgress;
    float currentProgress;

    public Task<bool> PopupClosed => popupClosed.Task;

    string? LegacyName => gsUser?.customData.FirstOrDefault(static entry => entry.key == GSUser.DisplayName)?.value;

    public Task<bool> AskToStart(GSUser user)
    {
        (gsUser, confirmTask) = (user, new());
        return confirmTask.Task;
    }

    /// <summary>The move has begun, or failed before it could.</summary>
    public void Follow(TaskCompletionSource<bool> outcome, Progress<float> progress) =>
        (migrationTask, migrationProgress, currentProgress) = (outcome, progress, 0);

    public void OnCancelMigration()
    {
        confirmTask?.TrySetResult(false);
        Close();
    }

    public void OnStartMigration() => confirmTask?.TrySetResult(true);

    public async Task<bool> StartMigration(Action<float>? progress)
    {
        await Frames.Until(() => migrationTask is not null, this);
        if (migrationProgress is { } reporter && progress is not null)
            reporter.ProgressChanged += (_, value) => progress(currentProgress = value);
        return await migrationTask!.Task;
    }

    public async Task<DevicePlayer[]?> GetDevicePlayers() => await Services.Get<IMigrationUX>().GetDeviceMigrationData() ?? [];

    public void OnClose(bool success) => Close();

    public void OnCloseDevicePlayers() => Close();

    public bool HasAlreadyMigrated() => ServiceLocator.UserManager?.CurrentUser is not null;

    public string GetGSUsername() => RuzuraDeze.FormatUserName(LegacyName ?? "no UserName");

    public string GetCurrentUsername() => GetGSUsername();

    public void ContactUs()
    {
        var id = gsUser?.id ?? "no UserId";
        AppLinks.WriteToSupport(
            AppLinks.MailText("MigrationErrorSubject", DefaultSubject, id),
            AppLinks.MailText("MigrationErrorEmail", DefaultBody, "\nuserId: " + id,
                "username: " + (LegacyName ?? "no UserName"), "deviceId: " + Application.DeviceId,
                "deviceName: " + Application.DeviceModel, "appVersion: " + Application.Version, "os: " + Application.OperatingSystemText,
                "\nmigrationPercentage: " + currentProgress));
    }

    public string? Localize(string key) => key.GetLocalization() is { Length: > 0 } text ? text.Replace("<br>", "\n") : null;

    void Close()
    {
        popupClosed.TrySetResult(true);
        Destroy(SceneObject);
    }
}
