namespace Harbinet.Engine;

public enum CanvasRenderMode
{
    ScreenSpaceOverlay,
    ScreenSpaceCamera,
    WorldSpace,
}

/// <summary>
/// Draws the graphics below it in the order of the hierarchy. The root canvas fits its rectangle to the screen or to its
/// camera's view.
/// </summary>
public sealed class Canvas : Component
{
    CanvasRenderMode renderMode;
    Camera? worldCamera;
    float planeDistance = 100;
    bool overrideSorting;
    string sortingLayerName = SortingLayer.Default;
    int sortingOrder;
    float scaleFactor = 1;

    public CanvasRenderMode RenderMode { get => renderMode; set => Set(ref renderMode, value); }

    /// <summary>Without one, a camera canvas lies over the screen like an overlay.</summary>
    public Camera? WorldCamera { get => worldCamera; set => Set(ref worldCamera, value); }

    /// <summary>How far in front of its camera the canvas stands.</summary>
    public float PlaneDistance { get => planeDistance; set => Set(ref planeDistance, value); }

    /// <summary>A nested canvas sorts by its own layer and order instead of lying within its parent.</summary>
    public bool OverrideSorting { get => overrideSorting; set => Set(ref overrideSorting, value); }

    public string SortingLayerName { get => sortingLayerName; set => Set(ref sortingLayerName, value); }

    public int SortingLayerId
    {
        get => SortingLayer.IndexOf(sortingLayerName);
        set => SortingLayerName = SortingLayer.NameOf(value);
    }

    public int SortingOrder { get => sortingOrder; set => Set(ref sortingOrder, value); }

    /// <summary>Real pixels for each canvas unit. A <see cref="CanvasScaler"/> sets it.</summary>
    public float ScaleFactor { get => scaleFactor; set => Set(ref scaleFactor, value); }

    /// <summary>How many of a sprite's pixels make a canvas unit's hundredth; see <see cref="CanvasScaler"/>.</summary>
    public float ReferencePixelsPerUnit { get; set; } = 100;

    public bool IsRootCanvas => RootCanvas == this;

    public Canvas RootCanvas
    {
        get
        {
            var found = this;
            for (var at = Transform.Parent; at is not null; at = at.Parent)
                if (at.SceneObject.GetComponent<Canvas>() is { } above)
                    found = above;
            return found;
        }
    }

    /// <summary>Fits the canvases and rebuilds what is out of date now instead of before the next drawing.</summary>
    public static void ForceUpdate() => LayoutRebuilder.RebuildMarked();

    static void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        FrameRenderer.OrderChanged();
    }
}
