using BalloonSystem;
using Harbinet.NewHome;

namespace Harbinet.Home;

/// <summary>The start-up step that makes what stays around the home's screens: top bar, bottom menu and balloons.</summary>
public sealed class HomeFrame : AppLoadingOperation
{
    /// <summary>Above the panels and below the popups.</summary>
    public const string Layer = "Panel";

    public const int MenuOrder = 500;
    public const int BarOrder = 600;

    public override void Run()
    {
        Keep(MenuLook.Build(HomeParts.Gather().Menu, MenuOrder));
        Keep(TopBarLook.Build(BarOrder));
        DontDestroyOnLoadManager.DontDestroyOnLoad(BalloonManagerBehaviour.Build());

        // Both begin as shown, and would take the first screen's wish for them as fulfilled.
        MenuController.Instance!.HideAtOnce();
        UserInfoBarComponent.Instance!.HideAtOnce();

        // It must know the player's points before a match adds to them.
        ServiceLocator.TableUnlockTracker.ClearSession();
        Completed = true;
    }

    static void Keep(SceneObject canvas)
    {
        canvas.GetComponent<Canvas>()!.SortingLayerName = Layer;
        DontDestroyOnLoadManager.DontDestroyOnLoad(canvas);
    }
}
