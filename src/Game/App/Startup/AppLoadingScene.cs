using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Zivazo;

namespace Harbinet.App;

/// <summary>The last step: the first screen takes the place of the loading screen.</summary>
public sealed class AppLoadingScene : AppLoadingOperation
{
    public override void Run()
    {
        var firstScreen = OfflineStartOperation.LeadsToTables ? OfflineStartOperation.Tables : "HomePanel";
        ServiceLocator.NavigationSystem.PreloadScenes(() => Completed = true, firstScreen);
    }
}
