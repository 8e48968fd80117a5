using Harbinet.Analytics.Events;
using Zivazo;

namespace Harbinet.App;

/// <summary>The last step: the first screen takes the place of the loading screen.</summary>
public sealed class AppLoadingScene : AppLoadingOperation
{
    const string Tutorial = "TutorialChooser";

    public override void Run()
    {
        var firstScreen = Services.Get<ISorvelUserdata>().GetDataValue<bool>("matchTutorialDone") ? "HomePanel" : Tutorial;
        if (firstScreen == Tutorial)
            ServiceLocator.Analytics.SendEvent(new GlobalAccessflow($"{ServiceLocator.RuzuraDeze!.OpenCount}", "tutorial", "-"));
        ServiceLocator.NavigationSystem.PreloadScenes(() => Completed = true, firstScreen);
    }
}
