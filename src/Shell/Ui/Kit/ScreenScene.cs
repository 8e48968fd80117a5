using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.Ui;

/// <summary>A scene with one canvas over the whole window. What the screen does stands in its controller, what it shows here.</summary>
public abstract class ScreenScene : ISceneBuilder
{
    /// <summary>Screens with a higher number lie over others.</summary>
    protected virtual int Order => 0;

    protected abstract Element Content();

    public void BuildScene(Scene scene)
    {
        SharedParts.Ensure();
        BuildCanvas(scene.Name, Order, Content());
        SRUISettings.RecalculateSortingOrderToAll(scene);
    }

    /// <summary>A canvas over the whole window. What has a higher order lies over the rest.</summary>
    public static SceneObject BuildCanvas(string name, int order, params ReadOnlySpan<Element> content)
    {
        var canvas = SceneObject.Rect(name);
        canvas.AddComponent<Canvas>(it => it.SortingOrder = order);
        canvas.AddComponent<CanvasScaler>(it => it.ScreenMatchMode = ScreenMatchMode.Expand);
        canvas.AddComponent<ScreenShape>();
        canvas.Transform.Build(content);
        return canvas;
    }
}
