namespace Harbinet.Club;

/// <summary>Tells a screen whether the player is in a club, to show or hide what is only for members.</summary>
public sealed class UserInClubEvents : Component
{
    public SceneEvent userInClub = new(), userNotInClub = new();

    public void ReloadStatus() => (ServiceLocator.RuzuraDeze is { IsInClub: true } ? userInClub : userNotInClub).Invoke();

    protected override void OnEnable() => ReloadStatus();
}
