using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.Ui;

/// <summary>
/// A screen that the navigation opens: one canvas with its controller on it. The controller is made first, so that the
/// content can hand it its parts, and enabled last, when they are all awake.
/// </summary>
public abstract class NavigatedScene<T> : ISceneBuilder where T : BaseSceneController, new()
{
    /// <summary>Makes the controller's settings: bars, back key, packs.</summary>
    protected virtual void SetUp(T screen) { }

    protected abstract Element Content(T screen);

    /// <summary>Puts the content on the canvas, and gives it its way to come and go.</summary>
    private protected abstract void Mount(T screen, Element content);

    public void BuildScene(Scene scene)
    {
        SharedParts.Ensure();
        var canvas = ScreenScene.BuildCanvas(scene.Name, 0);
        var screen = canvas.AddComponent<T>(static it => it.Enabled = false);
        SetUp(screen);
        Mount(screen, Content(screen));
        new SceneObject("Shown", canvas.Transform).AddComponent<EnabledLast>(it => it.Target = screen);
        SRUISettings.RecalculateSortingOrderToAll(scene);
    }
}

/// <summary>A full screen. Behind it stands the room, unless its controller says that it has a backdrop of its own.</summary>
public abstract class PanelScene<T> : NavigatedScene<T> where T : PanelSceneController, new()
{
    private protected override void Mount(T screen, Element content)
    {
        RoomBackground.Ensure();
        var group = Kit.Area(content)(screen.Transform).AddComponent<CanvasGroup>();
        screen.sceneAnimationBehaviour ??= screen.SceneObject.AddComponent<PanelEnterAnimation>(it => it.canvasGroup = group);
        screen.sceneAnimationBehaviour.animationExitStart.AddListener(() =>
            RoomBackground.Instance?.Keep(group.GetComponentInChildren<Backdrop>()));
    }
}

/// <summary>A screen over the blurred panel. Its scene's name ends in "Popup".</summary>
public abstract class PopupScene<T> : NavigatedScene<T> where T : BaseSceneController, new()
{
    /// <summary>The room that it needs, asked anew whenever the window changes. Without one it gets the whole window.</summary>
    protected virtual PopupShape? Shape => null;

    protected virtual SoundId OpeningSound => SoundId.openPopup;

    private protected override void Mount(T screen, Element content)
    {
        PopupCamera.Ensure();
        screen.GetComponent<Canvas>()!.SortingLayerName = SharedParts.PopupLayer;
        var group = PopupFrame.Around(content, Shape is null ? null : () => Shape.Value)(screen.Transform).AddComponent<CanvasGroup>();
        screen.sceneAnimationBehaviour ??= PopupFrame.Animate(screen.SceneObject, group);
        screen.sceneAnimationBehaviour.animationExitStart.AddListener(static () =>
            FXController.Instance?.PlaySoundSparingly(SoundId.closePopup));
        FXController.Instance?.PlaySound(OpeningSound);
    }
}

/// <summary>On the last child, it lets a component of the parent begin after everything between them.</summary>
sealed class EnabledLast : Component
{
    public Component Target = null!;

    protected override void OnEnable() => Target.Enabled = true;

    protected override void OnDisable() => Target.Enabled = false;
}
