using Zivazo;

namespace Harbinet.Tests.Ui;

/// <summary>Stands in for the navigation while it lives, and notes where the player was sent.</summary>
sealed class Visits : List<string>, INavigationSystem, IDisposable
{
    public const string Back = "back";

    readonly INavigationSystem former = ServiceLocator.NavigationSystem;

    public Visits() => ServiceLocator.NavigationSystem = this;

    public void EnqueueNavigation(string scene, ISceneContext? context) => Add(scene);

    public void NavigateBackImmediate() => Add(Back);

    public void Dispose() => ServiceLocator.NavigationSystem = former;
}
