namespace Harbinet.Account;

/// <summary>Plays a move without any backend, to try its popup.</summary>
public sealed class MigrationFlowFakeManager : Component, IMigrationFlowManager
{
    public string social = "";
    public bool socialSuccess;
    public bool success = true;
    public bool alreadyMigrated;
    public DevicePlayer[] players = [];
    public SceneObject? migrationPopup;

    public void OnCancelMigration() => Hide("Cancel Migration");

    public void OnStartMigration() => Log.Warning("Start Migration");

    public async Task<bool> StartMigration(Action<float>? progress)
    {
        await Frames.Delay(1, this);
        if (social.Length > 0)
        {
            await MigrationFlow.SocialLoginConfirm(social);
            if (!socialSuccess)
                await MigrationFlow.SocialLoginError(social);
        }

        progress?.Invoke(0.2f);
        await Frames.Delay(2, this);
        progress?.Invoke(0.5f);
        await Frames.Delay(2, this);
        progress?.Invoke(1);
        return success;
    }

    public Task<DevicePlayer[]?> GetDevicePlayers() => Task.FromResult<DevicePlayer[]?>(players);

    public void OnClose(bool success) => Hide("OnClose - success: " + success);

    public void OnCloseDevicePlayers() => Hide("OnCloseDevicePlayers");

    public bool HasAlreadyMigrated() => alreadyMigrated;

    public string GetGSUsername() => "GS User";

    public string GetCurrentUsername() => "UserName";

    public void ContactUs() => Log.Warning("ContactUs");

    /// <summary>The panels keep the texts that they were built with.</summary>
    public string Localize(string key) => "";

    void Hide(string why)
    {
        Log.Warning(why);
        migrationPopup?.SetActive(false);
    }
}
