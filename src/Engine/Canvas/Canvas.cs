using System.Numerics;

namespace Harbinet.Engine;

public enum CanvasRenderMode
{
    ScreenSpaceOverlay,
    ScreenSpaceCamera,
    WorldSpace,
}

/// <summary>
/// Draws the graphics below it in the order of the hierarchy. The root canvas fits its rectangle to the screen or to its
/// camera's view; only one in the world keeps the place that it was given.
/// </summary>
public sealed class Canvas : Component, ICameraBound
{
    /// <summary>How far in front of its camera a canvas stands.</summary>
    const float PlaneDistance = 100;

    static readonly List<Canvas> Active = [];

    CanvasRenderMode renderMode;
    Camera? worldCamera;
    bool overrideSorting;
    string sortingLayerName = SortingLayer.Default;
    int sortingOrder;
    float scaleFactor = 1;

    static Canvas()
    {
        World.BeforeUpdates += FitAll;
        World.BeforeDrawing += FitAll;
        Screen.Resized += FitAll;
    }

    public CanvasRenderMode RenderMode { get => renderMode; set => Set(ref renderMode, value); }

    /// <summary>Without one, a camera canvas lies over the screen like an overlay.</summary>
    public Camera? WorldCamera { get => worldCamera; set => Set(ref worldCamera, value); }

    /// <summary>A nested canvas sorts by its own layer and order instead of lying within its parent.</summary>
    public bool OverrideSorting { get => overrideSorting; set => Set(ref overrideSorting, value); }

    public string SortingLayerName { get => sortingLayerName; set => Set(ref sortingLayerName, value); }

    public int SortingLayerId
    {
        get => SortingLayer.IndexOf(sortingLayerName);
        set => SortingLayerName = SortingLayer.NameOf(value);
    }

    public int SortingOrder { get => sortingOrder; set => Set(ref sortingOrder, value); }

    /// <summary>Real pixels for each canvas unit. A <see cref="CanvasScaler"/> on the same object sets it.</summary>
    public float ScaleFactor { get => scaleFactor; set => Set(ref scaleFactor, value); }

    /// <summary>A sprite with as many pixels per unit shows one pixel for each canvas unit.</summary>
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

    /// <summary>The camera that shows the canvas; null when it lies over the screen.</summary>
    public Camera? Camera => renderMode == CanvasRenderMode.ScreenSpaceOverlay ? null : worldCamera.OrNull();

    /// <summary>Whether the pointer can hit this canvas's graphics; see <see cref="GraphicRaycaster"/>.</summary>
    public bool TakesPointer => GetComponent<GraphicRaycaster>() is { } raycaster ? raycaster.Enabled : !overrideSorting || IsRootCanvas;

    /// <summary>Fits the canvases and rebuilds marked layouts now instead of before the next drawing.</summary>
    public static void ForceUpdate()
    {
        FitAll();
        LayoutRebuilder.RebuildMarked();
    }

    protected override void OnEnable()
    {
        Active.Add(this);
        Fit();
    }

    protected override void OnDisable() => Active.Remove(this);

    /// <summary>
    /// The canvas fills the whole window, also the foot that others leave free. For the one that draws what stands there.
    /// </summary>
    public bool ReachesUnderCover { get; set; }

    protected internal override void OnParentChanged() => Fit();

    /// <summary>Brings size, scale and place in line with the screen or camera. Does nothing while they are.</summary>
    internal void Fit()
    {
        if (renderMode == CanvasRenderMode.WorldSpace || !IsActiveAndEnabled || !IsRootCanvas)
            return;
        var rect = RectTransform;
        var camera = Camera;
        var covered = ReachesUnderCover ? 0 : Math.Min(Screen.CoveredAtBottom, Screen.Height / 2f);
        var pixels =
            camera is null ? new Vector2(Screen.Width, Screen.Height - covered) : new Vector2(camera.PixelWidth, camera.PixelHeight);
        if (GetComponent<CanvasScaler>() is { Enabled: true } scaler)
        {
            scaleFactor = scaler.ScaleFor(pixels);
            ReferencePixelsPerUnit = scaler.ReferencePixelsPerUnit;
        }

        var size = pixels / scaleFactor;
        var worldPerPixel = camera is null ? 1 : 2 * camera.OrthographicSize / pixels.Y;
        var middle = camera is null
            ? new Vector3(pixels.X / 2, pixels.Y / 2 + covered, 0)
            : camera.Transform.Position + new Vector3(0, 0, PlaneDistance);
        rect.SetSize(size);
        rect.LocalScale = new Vector3(scaleFactor * worldPerPixel);
        var position = middle + new Vector3((rect.Pivot - new Vector2(0.5f)) * pixels * worldPerPixel, 0);
        if (Vector3.DistanceSquared(rect.Position, position) > 1e-10f)
            rect.Position = position;
    }

    static void FitAll()
    {
        // By index: a resized rectangle may bring other canvases.
        for (var i = 0; i < Active.Count; i++)
            Active[i].Fit();
    }

    protected override void OnSettingChanged()
    {
        Fit();
        World.OrderChanged();
    }
}
