using Harbinet.Engine;
using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.Ui.Kit;

/// <summary>A scene with one canvas over the whole window. What the screen does stands in its controller, what it shows here.</summary>
public abstract class ScreenScene : ISceneBuilder
{
    /// <summary>Screens with a higher number lie over others.</summary>
    protected virtual int Order => 0;

    protected abstract Element Content();

    public void BuildScene(Scene scene)
    {
        var canvas = SceneObject.Rect(scene.Name);
        canvas.AddComponent<Canvas>(it => it.SortingOrder = Order);
        canvas.AddComponent<CanvasScaler>(it => it.ScreenMatchMode = ScreenMatchMode.Expand);
        canvas.AddComponent<ScreenShape>();
        canvas.Transform.Build(Content());
        SRUISettings.RecalculateSortingOrderToAll(scene);
    }
}
