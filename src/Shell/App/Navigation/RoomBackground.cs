namespace Harbinet.App;

/// <summary>
/// The room behind all panels. It stays while they come and go. A panel with a backdrop of its own leaves that behind for the next
/// one to fade in over, so that the room doesn't flash up between two places.
/// </summary>
public sealed class RoomBackground : Component
{
    const int Order = -1000;
    const double FadeTime = 0.25;

    Backdrop leftBehind = null!;

    public static RoomBackground? Instance => CameraMain.Instance?.GetComponent<RoomBackground>();

    Image Picture => leftBehind.GetComponent<Image>()!;

    public static void Ensure()
    {
        if (CameraMain.Instance is not null)
            return;
        Backdrop leftBehind = null!;
        var canvas = ScreenScene.BuildCanvas("Room", Order, Area(
            Backdrop("table/room"),
            ServiceLocator.Features.RoomDressing(),
            Backdrop("table/room").Hidden().Out<Backdrop>(built => leftBehind = built)));
        canvas.AddComponent<CameraMain>(it => it.background = canvas.Transform.Children[0].SceneObject);
        canvas.AddComponent<RoomBackground>(it => it.leftBehind = leftBehind);
        DontDestroyOnLoadManager.DontDestroyOnLoad(canvas);
    }

    /// <summary>Shows that backdrop in the room's place; the room itself without one.</summary>
    public void Keep(Backdrop? backdrop)
    {
        Tweens.Kill(Picture);
        leftBehind.SceneObject.SetActive(backdrop is not null);
        if (backdrop is null)
            return;
        (leftBehind.Key, Picture.Color) = (backdrop.Key, Color.White);
        leftBehind.FindPlace();
    }

    public void FadeToRoom()
    {
        if (leftBehind.SceneObject.ActiveSelf)
            Picture.TweenFade(0, FadeTime).OnComplete(() => Keep(null));
    }
}
