namespace Harbinet.MiniGames;

/// <summary>Behind a popup's close button.</summary>
public sealed class ExitRedOrBlackPopup : Component
{
    public void ExitPopup() => SceneObject.SetActive(false);
}
