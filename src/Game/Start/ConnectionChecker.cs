using System.Collections;

namespace Harbinet.App;

/// <summary>
/// Shows that the connection is lost, as soon as <see cref="NetworkOnlineChecker"/> says so, and restarts the game when it stays so. A
/// match and the start see to it themselves.
/// </summary>
public sealed class ConnectionChecker : Component
{
    const float SecondsUntilRestart = 20;

    static readonly string[] SelfReliantScenes =
        [Consts.gameplaySceneName, BootstrapScene.Name, Account.TermsCheckScene.Name, LoadingScene.Name];

    /// <summary>Seconds before the overlay shows, if <see cref="alwaysDelay"/> is set, as it isn't in the game.</summary>
    public float delay = 2;

    public bool alwaysDelay;

    Routine? recoveryPopup;
    bool isConnected = true;

    public void OnlineStatusChanged(bool isConnected)
    {
        this.isConnected = isConnected;
        if (isConnected)
            EndRecovery();
        else
            StartRecovery();
    }

    /// <summary>For whoever knows of the game server's state in another way.</summary>
    public void GSStatus(bool gsStatus) => OnlineStatusChanged(gsStatus);

    public float GetWaitingDelay() => alwaysDelay ? delay : 0;

    public void StartRecovery()
    {
        var isRunning = recoveryPopup is { IsRunning: true };
        var isSelfReliant = Array.Exists(SelfReliantScenes, static name => SceneManager.Find(name) is not null);
        // The first answer over a line that is back may begin a match.
        if (isRunning && isSelfReliant)
            EndRecovery();
        else if (!isRunning && !isSelfReliant)
            recoveryPopup = StartRoutine(Recover());
    }

    public void EndRecovery()
    {
        StopRoutine(recoveryPopup);
        ConnectionLostComponent.Hide();
    }

    protected override void OnEnable() => NetworkOnlineChecker.OnOnlineStatusChange += OnlineStatusChanged;

    protected override void OnDisable() => NetworkOnlineChecker.OnOnlineStatusChange -= OnlineStatusChanged;

    /// <summary>The player may come out of a match, or of the loading, into a loss that began there, or enter a match during one.</summary>
    protected override void OnUpdate()
    {
        if (!isConnected)
            StartRecovery();
    }

    IEnumerator Recover()
    {
        if (GetWaitingDelay() > 0)
            yield return new WaitForSeconds(GetWaitingDelay());
        ConnectionLostComponent.Show();
        yield return new WaitForSeconds(SecondsUntilRestart);
        // A start would take the player back from the device that has taken over.
        if (!ServiceLocator.DeviceGuard.IsTaken)
            AppRestart.Now(isUnasked: true);
    }
}
