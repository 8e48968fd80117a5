namespace Harbinet.Players;

/// <summary>The number on a menu's button.</summary>
public sealed class BadgeTextController : Component
{
    public TextLabel? badgeText;

    public void SetText(string text) => badgeText?.Text = text;

    public void TurnOn() => SceneObject.SetActive(true);

    public void TurnOff() => SceneObject.SetActive(false);
}

/// <summary>Hides an invitation to link a social network from those who have.</summary>
public sealed class DisableIfLoggedWithSocial : Component
{
    protected override void OnEnable()
    {
        if (ServiceLocator.RuzuraDeze?.SocialNetwork is not null)
            SceneObject.SetActive(false);
    }
}
