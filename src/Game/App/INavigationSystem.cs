namespace Zivazo;

/// <summary>Opens and closes scenes and popups by their names.</summary>
public interface INavigationSystem
{
    void EnqueueNavigation(string scene, object? context);
    void NavigateBackImmediate();
}
