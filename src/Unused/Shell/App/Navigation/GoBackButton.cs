namespace Zivazo;

/// <summary>Goes back to the screen before; for the click of a button.</summary>
public sealed class GoBackButton : Component
{
    public void OnClick() => ServiceLocator.NavigationSystem.NavigateBackImmediate();
}
