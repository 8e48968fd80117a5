using Harbinet.App;
using Zivazo;

namespace Harbinet.Tests.Ui;

/// <summary>Stands in for the navigation while it lives, and notes where the player was sent.</summary>
sealed class Visits : List<string>, IDisposable
{
    public const string Back = "back";

    public Visits() => ServiceLocator.NavigationSystem = new Noting(this);

    public void Dispose() => ServiceLocator.NavigationSystem = null!;

    sealed class Noting(Visits visits) : NavigationSystem, INavigationSystem
    {
        void INavigationSystem.EnqueueNavigation(string scene, ISceneContext? context) => visits.Add(scene);

        void INavigationSystem.NavigateImmediate(string scene, ISceneContext? context) => visits.Add(scene);

        void INavigationSystem.NavigateBackImmediate() => visits.Add(Back);

        void INavigationSystem.EnqueueNavigationBack() => visits.Add(Back);
    }
}
