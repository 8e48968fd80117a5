using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.App;

/// <summary>The room behind all panels. It stays while they come and go.</summary>
static class RoomBackground
{
    const int Order = -1000;

    public static void Ensure()
    {
        if (CameraMain.Instance is not null)
            return;
        var canvas = ScreenScene.BuildCanvas("Room", Order, Area(Backdrop("table/room"), BackgroundMaterialCustomization.Build()));
        canvas.AddComponent<CameraMain>(it => it.background = canvas.Transform.Children[0].SceneObject);
        DontDestroyOnLoadManager.DontDestroyOnLoad(canvas);
    }
}
