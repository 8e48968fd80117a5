namespace Harbinet.Scripts.SpriteRendererUI;

// The renderer on the child object: finding it, and everything handed to it but its size.
public partial class SpriteRendererUIAdapter
{
    /// <summary>The names of the material properties that hold the corners.</summary>
    static class ShaderId
    {
        public const string BottomLeftColor = "_BottomLeftColor";
        public const string TopLeftColor = "_TopLeftColor";
        public const string TopRightColor = "_TopRightColor";
        public const string BottomRightColor = "_BottomRightColor";
        public const string VertexOffsetLeft = "_VertexOffsetL";
        public const string VertexOffsetRight = "_VertexOffsetR";
        public const string MeshSize = "_MeshSize";
    }

    Collider2D? _collider;
    Canvas? _canvas;
    CanvasScaler? _canvasScaler;
    CameraRect? _cameraRect;
    MaterialPropertyBlock? _propertyBlock;
    float _cachedAlpha = 1;

    public string spriteRendererName => Name + " Sprite Renderer";

    /// <summary>The renderer on the child object, found or made when asked for; null while the scene isn't loaded.</summary>
    public SpriteRenderer? spriteRenderer => Driven;

    protected override string DrivenName => spriteRendererName;

    public Canvas? canvas => _canvas.OrNull() ?? (_canvas = GetComponentInParent<Canvas>(includeInactive: true));

    public CanvasScaler? canvasScaler =>
        _canvasScaler.OrNull() ?? (_canvasScaler = GetComponentInParent<CanvasScaler>(includeInactive: true));

    public CameraRect? cameraRect => _cameraRect.OrNull() ?? (_cameraRect = GetComponentInParent<CameraRect>(includeInactive: true));

    /// <summary>The layer of the canvas above, else of the camera rectangle above.</summary>
    public string? getSortingLayerName => canvas?.SortingLayerName ?? cameraRect?.sortingLayerName;

    public MaterialPropertyBlock PropertyBlock => _propertyBlock ??= new MaterialPropertyBlock();

    /// <summary>The material shows the four corner colours.</summary>
    public bool MaterialHasColorProperties { get; private set; }

    /// <summary>The material moves the corners.</summary>
    public bool MaterialHasOffsetProperties { get; private set; }

    /// <summary>Hands every setting but the colour to the renderer again.</summary>
    public void InitializeSpriteRenderer() => Push(static (to, from) =>
    {
        to.Sprite = from._sprite;
        to.FlipX = from._flipX;
        to.FlipY = from._flipY;
        to.SharedMaterial = from._material;
        to.DrawMode = from._drawMode;
        to.TileMode = from._tileMode;
        to.AdaptiveModeThreshold = from._adaptiveModeThreshold;
        to.SortingLayerName = from._sortingLayerName;
        to.SortingOrder = from._sortingOrder;
        to.MaskInteraction = from._maskInteraction;
    });

    public static Color SetAlpha(Color c, float alpha) => c.WithAlpha(c.A * alpha);

    void SetColor()
    {
        // Makes no renderer: a canvas group also tells of its own end, and this object may be ending with it.
        if (PresentDriven is not { } renderer)
            return;
        renderer.Color = SetAlpha(color, _cachedAlpha);
        if (_disableWhenInvisible && IsInvisible())
            renderer.Enabled = false;
        else if (IsRenderable())
            renderer.Enabled = true;
    }

    bool IsInvisible() => _cachedAlpha <= 0 || color.A <= 0 || _vertexColors.AreCornersInvisible;

    void OnCanvasGroupChangedInternal()
    {
        _cachedAlpha = CanvasGroups.AlphaAbove(Transform);
        SetColor();
    }

    void InspectMaterialProperties()
    {
        var own = _material.OrNull();
        MaterialHasColorProperties = own is not null && own.HasProperty(ShaderId.MeshSize)
            && own.HasProperty(ShaderId.TopLeftColor) && own.HasProperty(ShaderId.TopRightColor)
            && own.HasProperty(ShaderId.BottomLeftColor) && own.HasProperty(ShaderId.BottomRightColor);
        MaterialHasOffsetProperties = own is not null && own.HasProperty(ShaderId.MeshSize)
            && own.HasProperty(ShaderId.VertexOffsetLeft) && own.HasProperty(ShaderId.VertexOffsetRight);
    }

    void SetPropertyBlock()
    {
        if (!(MaterialHasColorProperties || MaterialHasOffsetProperties) || spriteRenderer is not { } renderer)
            return;
        renderer.GetPropertyBlock(PropertyBlock);
        if (MaterialHasColorProperties)
        {
            var corners = _vertexColors.usePerVertexColor ? _vertexColors : new VertexColor(false);
            PropertyBlock.SetColor(ShaderId.BottomLeftColor, corners.bottomLeft);
            PropertyBlock.SetColor(ShaderId.TopLeftColor, corners.topLeft);
            PropertyBlock.SetColor(ShaderId.TopRightColor, corners.topRight);
            PropertyBlock.SetColor(ShaderId.BottomRightColor, corners.bottomRight);
        }

        if (MaterialHasOffsetProperties)
        {
            PropertyBlock.SetVector(ShaderId.VertexOffsetLeft, _vertexOffsetLeft);
            PropertyBlock.SetVector(ShaderId.VertexOffsetRight, _vertexOffsetRight);
            PropertyBlock.SetVector(ShaderId.MeshSize, MeshSize(renderer));
        }

        renderer.SetPropertyBlock(PropertyBlock);
    }

    /// <summary>The sprite's own size, which the gradient lies over, and the gradient's shift.</summary>
    Vector4 MeshSize(SpriteRenderer renderer) => _vertexColors.usePerVertexColor && renderer.Sprite.IsPresent()
        ? new Vector4(renderer.Sprite.Bounds.Width, renderer.Sprite.Bounds.Height, _vertexColors.offset.X, _vertexColors.offset.Y)
        : new Vector4(1, 1, 0, 0);

    void SetSortingLayer()
    {
        if (_autoSortingLayer && getSortingLayerName is { Length: > 0 } layer)
            sortingLayerName = layer;
    }

    /// <summary>Only the renderer's order follows from the place; the stored one stays for those below.</summary>
    void SetSortingOrder()
    {
        if (!_autoSortingOrder || spriteRenderer is not { } renderer)
            return;
        renderer.SortingOrder = (AdapterAbove()?.sortingOrder ?? 0) + SRUISettings.SortingOrderIncrease + Transform.SiblingIndex;
    }

    SpriteRendererUIAdapter? AdapterAbove()
    {
        for (Transform? at = Transform; at is not null; at = at.Parent)
            foreach (var component in at.SceneObject.Components)
                if (component is SpriteRendererUIAdapter adapter && adapter != this)
                    return adapter;
        return null;
    }

    void SetRayCast()
    {
        if (spriteRenderer is not { } renderer)
            return;
        if (_collider.IsPresent())
            _collider.Enabled = false;
        Destroy(_collider);
        _collider = null;
        switch (_raycastType)
        {
            case RaycastType.None:
                return;
            case RaycastType.Sprite when _drawMode == SpriteDrawMode.Simple:
                _collider = renderer.SceneObject.AddComponent<PolygonCollider2D>();
                return;
            case RaycastType.Box2D or RaycastType.Sprite:
                CreateBoxCollider2D(renderer);
                return;
            default:
                throw new ArgumentOutOfRangeException(nameof(raycastType), _raycastType, "Not a kind of hit target.");
        }
    }

    void CreateBoxCollider2D(SpriteRenderer renderer)
    {
        _collider = renderer.SceneObject.AddComponent<BoxCollider2D>();
        SetBox2DColliderSize(renderer);
    }

    /// <summary>The box lies over the picture, wherever the sprite's pivot is.</summary>
    void SetBox2DColliderSize(SpriteRenderer renderer)
    {
        if (_collider.OrNull() is BoxCollider2D box)
            (box.Size, box.Offset) = (renderer.LocalBounds.Size, renderer.LocalBounds.Center);
    }
}
