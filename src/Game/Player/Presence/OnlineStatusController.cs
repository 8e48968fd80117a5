namespace Harbinet.Players;

/// <summary>
/// Tells the others when the player has gone and come back. Gone means minimised or closed: a window that merely lacks the
/// focus is still being played.
/// </summary>
public sealed class OnlineStatusController : Component
{
    protected override void OnPause(bool paused)
    {
        if (ServiceLocator.UserManager is { } user)
            user.Status = paused ? OnlineStatus.Offline : user.GetActiveSceneStatus();
    }

    protected override void OnDisable() => OnPause(paused: true);
}
