using System.Collections;
using Harbinet.Home;
using static Harbinet.NewHome.InfoBar;

namespace Zivazo;

/// <summary>Drives a screen that takes the place of the one before.</summary>
public class PanelSceneController : BaseSceneController
{
    public Color cameraBackgroundColor = Theme.Night;

    /// <summary>The screen has a backdrop of its own, so the room behind all screens need not be drawn.</summary>
    public bool disableBackground;

    public bool showMenuBar;

    protected override void OnEnable()
    {
        if (CameraMain.Instance is { } camera)
        {
            // The room stays for as long as the screen is still coming.
            var animation = SceneAnimationBehaviour ?? GetComponent<SceneAnimationBehaviour>();
            camera.SetBackgroundActive(!disableBackground || animation is not null);
            if (disableBackground)
                ListenWhileEnabled(animation?.animationEnterFinished, TurnOffBackground);
            else
                RoomBackground.Instance?.FadeToRoom();
        }

        base.OnEnable();
        MenuController.Instance?.SetVisibility(
            showMenuBar ? InfoBarVisibility.CompleteShow : InfoBarVisibility.CompleteHide, SceneObject.Scene.Name);
    }

    void TurnOffBackground()
    {
        SceneAnimationBehaviour?.animationEnterFinished.RemoveListener(TurnOffBackground);
        StartRoutine(TurnOffWhenCovered());
    }

    /// <summary>A panel takes the pointer while it is still fading in, and would do so out of black.</summary>
    IEnumerator TurnOffWhenCovered()
    {
        while (SceneAnimationBehaviour is PanelEnterAnimation { canvasGroup.Alpha: < 1 })
            yield return null;
        if (CameraMain.Instance is not { } main)
            yield break;
        main.SetBackgroundActive(false);
        if (main.Camera is { } camera)
            camera.BackgroundColor = cameraBackgroundColor;
    }
}

/// <summary>Drives a panel that has a back button in place of the bars.</summary>
public class SuperFunSceneController : PanelSceneController
{
    protected override void OnEnable()
    {
        showMenuBar = false;
        visibilityP = visibilityL = InfoBarVisibility.OnlyBackButton;
        base.OnEnable();
    }
}
