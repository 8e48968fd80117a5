using Harbinet.Analytics.Events;
using Harbinet.Home;

namespace Harbinet.App;

/// <summary>The last step: the first screen takes the place of the loading screen.</summary>
public sealed class AppLoadingScene : AppLoadingOperation
{
    public static bool IsTutorialDone => Services.Get<ISorvelUserdata>().GetDataValue<bool>("matchTutorialDone");

    public override void Run()
    {
        var firstScreen = IsTutorialDone ? HomePanelController.SceneName : TutorialChooserScene.SceneName;
        if (firstScreen == TutorialChooserScene.SceneName)
            ServiceLocator.Analytics.SendEvent(new GlobalAccessflow($"{ServiceLocator.RuzuraDeze!.OpenCount}", "tutorial", "-"));
        // The first screen fades in over the terrace.
        var terrace = SceneManager.FindComponent<Backdrop>();
        RoomBackground.Ensure();
        RoomBackground.Instance?.Keep(terrace);
        ServiceLocator.NavigationSystem.PreloadScenes(() => Completed = true, firstScreen);
    }
}
