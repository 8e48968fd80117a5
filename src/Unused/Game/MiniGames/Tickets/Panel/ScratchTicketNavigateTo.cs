namespace Harbinet.MiniGames;

/// <summary>Opens the panel from any button.</summary>
public sealed class ScratchTicketNavigateTo : Component
{
    public void Navigate()
    {
        if (ScratchTicketHelper.Instance.isReady)
            ServiceLocator.NavigationSystem.NavigateImmediate(SwitchCanvasController.SceneName);
    }
}
