namespace Zivazo;

/// <summary>Opens and closes scenes and popups by their names.</summary>
public interface INavigationSystem
{
    void EnqueueNavigation(string scene, ISceneContext? context);

    /// <summary>Goes there as soon as the player may navigate.</summary>
    void NavigateImmediate(string scene, ISceneContext? context) => EnqueueNavigation(scene, context);

    void NavigateBackImmediate();

    /// <summary>Goes back as soon as the navigation is ready for it.</summary>
    void EnqueueNavigationBack() => NavigateBackImmediate();
}
