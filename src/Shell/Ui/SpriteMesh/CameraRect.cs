namespace Harbinet.Scripts.SpriteRendererUI;

/// <summary>
/// Lays a rectangle over the whole view of an orthographic camera, in the units of a reference resolution. Layouts below
/// it behave as on a canvas, while everything in them sorts with the sprites of the world.
/// </summary>
public sealed class CameraRect : SetterBehaviour<CameraRect>, ICameraBound
{
    /// <summary>What the fit depends on besides the settings.</summary>
    readonly record struct View(Vector3 Position, float Height, float Aspect);

    internal Camera? _camera;
    internal Vector2 _referenceResolution = new(1080, 1920);
    internal ScreenMatchMode _screenMatchMode = ScreenMatchMode.MatchWidthOrHeight;
    internal float _match = 0.5f;
    internal float _referencePixelPerUnit = 100;
    internal int _sortingLayerID;
    internal float _planeDistance = 100;
    View fitted;

    public Camera? camera { get => _camera; set => Setter(ref _camera, value, static it => it.AdjustRectToCamera()); }

    /// <summary>Whole units; the layout's design size.</summary>
    public Vector2 referenceResolution
    {
        get => _referenceResolution;
        set => Setter(ref _referenceResolution, value, static it => it.AdjustRectToCamera());
    }

    public ScreenMatchMode screenMatchMode
    {
        get => _screenMatchMode;
        set => Setter(ref _screenMatchMode, value, static it => it.AdjustRectToCamera());
    }

    /// <summary>0 keeps the reference's width, 1 its height.</summary>
    public float matchWidthOrHeight { get => _match; set => Setter(ref _match, value, static it => it.AdjustRectToCamera()); }

    public float referencePixelPerUnit
    {
        get => _referencePixelPerUnit;
        set => Setter(ref _referencePixelPerUnit, value, static it => it.AdjustRectToCamera());
    }

    /// <summary>How far in front of the camera the rectangle stands.</summary>
    public float planeDistance { get => _planeDistance; set => Setter(ref _planeDistance, value, static it => it.AdjustRectToCamera()); }

    /// <summary>The layer that pictures below take when no canvas gives them one.</summary>
    public int sortingLayerId { get => _sortingLayerID; set => _sortingLayerID = value; }

    public string sortingLayerName { get => SortingLayer.NameOf(_sortingLayerID); set => _sortingLayerID = SortingLayer.IndexOf(value); }

    Camera? ICameraBound.Camera => _camera.OrNull();

    public void Adjust() => AdjustRectToCamera();

    public void AdjustRectToCamera()
    {
        var rect = RectTransform;
        if (!_camera.IsPresent() || _referenceResolution.X <= 0 || _referenceResolution.Y <= 0)
            return;
        fitted = ViewOf(_camera);
        var view = new Vector2(fitted.Height * fitted.Aspect, fitted.Height);
        var scale = ScaleFor(view);
        rect.Position = fitted.Position + new Vector3(0, 0, _planeDistance);
        rect.SetSize(view / scale);
        rect.LocalScale = new Vector3(scale);
        LayoutRebuilder.MarkForRebuild(rect);
    }

    protected override void OnRectChanged() => AdjustRectToCamera();

    /// <summary>The window or the camera may have changed since the last frame.</summary>
    protected override void OnLateUpdate()
    {
        if (_camera.IsPresent() && ViewOf(_camera) != fitted)
            AdjustRectToCamera();
    }

    /// <summary>World units for each unit of the layout.</summary>
    float ScaleFor(Vector2 view)
    {
        var (byWidth, byHeight) = (view.X / _referenceResolution.X, view.Y / _referenceResolution.Y);
        return _screenMatchMode switch
        {
            // Between the two scales in equal ratios, so that twice as wide weighs as much as twice as high.
            ScreenMatchMode.MatchWidthOrHeight =>
                MathF.Pow(2, float.Lerp((float)Math.Log2(byWidth), (float)Math.Log2(byHeight), Math.Clamp(_match, 0, 1))),
            // The reference's longer side decides, whatever shape the screen has.
            ScreenMatchMode.Expand => _referenceResolution.Y < _referenceResolution.X ? byWidth : byHeight,
            ScreenMatchMode.Shrink => _referenceResolution.X < _referenceResolution.Y ? byWidth : byHeight,
            _ => throw new ArgumentOutOfRangeException(nameof(screenMatchMode), _screenMatchMode, "Not a way to match the screen."),
        };
    }

    static View ViewOf(Camera camera) => new(camera.Transform.Position, 2 * camera.OrthographicSize, camera.Aspect);
}
