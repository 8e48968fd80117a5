namespace Harbinet.Scripts.SpriteRendererUI;

/// <summary>
/// Shows a layout rectangle's picture through a sprite renderer on a child of its own, so that it sorts with other
/// sprites and with particles, can be cut by sprite masks and can be hit outside a canvas. Nothing is drawn without a
/// <see cref="material"/>.
/// </summary>
/// <remarks>
/// Scenes and animations may write the fields; the properties act at once, the fields when the component is enabled or
/// when the animation has been applied.
/// </remarks>
public partial class SpriteRendererUIAdapter : SpriteOwner<SpriteRendererUIAdapter, SpriteRenderer>
{
    /// <summary>How simple drawing keeps the sprite's shape.</summary>
    public enum PreserveAspect
    {
        Off,
        /// <summary>As large as fits into the rectangle.</summary>
        On,
        ConstrainToX,
        ConstrainToY,
        /// <summary>One pixel of the sprite covers one unit.</summary>
        NativeSize,
    }

    /// <summary>What the pointer hits.</summary>
    public enum RaycastType
    {
        None,
        Box2D,
        /// <summary>The sprite's shape; a box when it is sliced or tiled.</summary>
        Sprite,
    }

    /// <summary>The colour of the whole picture and those of its corners.</summary>
    public record struct VertexColor
    {
        public bool usePerVertexColor;
        public Color masterColor = Color.White;
        public Color bottomLeft = Color.White;
        public Color topLeft = Color.White;
        public Color topRight = Color.White;
        public Color bottomRight = Color.White;
        /// <summary>Shifts the gradient between the corners, in shares of the picture.</summary>
        public Vector2 offset;

        public VertexColor(bool usePerVertexColor) => this.usePerVertexColor = usePerVertexColor;

        public readonly bool AreCornersInvisible =>
            usePerVertexColor && bottomLeft.A <= 0 && topLeft.A <= 0 && topRight.A <= 0 && bottomRight.A <= 0;
    }

    internal PreserveAspect _preserveAspect;
    internal Vector2 _tiledScale = Vector2.One;
    internal bool _disableWhenInvisible = true;
    internal float _pixelPerUnitModifier;
    internal Vector4 _margins;
    internal Vector4 _vertexOffsetLeft;
    internal Vector4 _vertexOffsetRight;
    internal VertexColor _vertexColors = new(false);
    internal bool _autoSortingOrder = true;
    internal bool _autoSortingLayer = true;
    internal RaycastType _raycastType;
    internal bool _flipX;
    internal bool _flipY;
    internal Material? _material;
    internal SpriteDrawMode _drawMode;
    internal string _sortingLayerName = SortingLayer.Default;
    internal int _sortingOrder;
    internal SpriteMaskInteraction _maskInteraction;
    internal SpriteTileMode _tileMode;
    internal float _adaptiveModeThreshold;

    public Sprite? sprite { get => _sprite; set => Setter(ref _sprite, value, static it => it.ShowSprite()); }

    /// <summary>Multiplied with the picture and with the alphas of the canvas groups above.</summary>
    public Color color
    {
        get => _vertexColors.masterColor;
        set => Setter(ref _vertexColors.masterColor, value, static it => it.SetColor());
    }

    public bool flipX { get => _flipX; set => Setter(ref _flipX, value, static it => it.Flip()); }

    public bool flipY { get => _flipY; set => Setter(ref _flipY, value, static it => it.Flip()); }

    public Material? material
    {
        get => _material;
        set => Setter(ref _material, value, static it =>
        {
            it.Push(static (to, from) => to.SharedMaterial = from._material);
            it.InspectMaterialProperties();
            it.SetPropertyBlock();
            it.AdaptSize();
        });
    }

    public SpriteDrawMode drawMode
    {
        get => _drawMode;
        set => Setter(ref _drawMode, value, static it =>
        {
            it.Push(static (to, from) => to.DrawMode = from._drawMode);
            it.AdaptSize();
            if (it._raycastType != RaycastType.None)
                it.SetRayCast();
        });
    }

    public string sortingLayerName
    {
        get => _sortingLayerName;
        set =>
            Setter(ref _sortingLayerName, value, static it => it.Push(static (to, from) => to.SortingLayerName = from._sortingLayerName));
    }

    public int sortingOrder
    {
        get => _sortingOrder;
        set => Setter(ref _sortingOrder, value, static it => it.Push(static (to, from) => to.SortingOrder = from._sortingOrder));
    }

    public SpriteMaskInteraction maskInteraction
    {
        get => _maskInteraction;
        set => Setter(ref _maskInteraction, value, static it => it.Push(static (to, from) => to.MaskInteraction = from._maskInteraction));
    }

    public SpriteTileMode tileMode
    {
        get => _tileMode;
        set => Setter(ref _tileMode, value, static it => it.Push(static (to, from) => to.TileMode = from._tileMode));
    }

    /// <summary>From which share of a further tile on adaptive tiling shows one more.</summary>
    public float adaptiveModeThreshold
    {
        get => _adaptiveModeThreshold;
        set => Setter(ref _adaptiveModeThreshold, value,
            static it => it.Push(static (to, from) => to.AdaptiveModeThreshold = from._adaptiveModeThreshold));
    }

    public RaycastType raycastType { get => _raycastType; set => Setter(ref _raycastType, value, static it => it.SetRayCast()); }

    /// <summary>Sorts in front of the nearest adapter above.</summary>
    public bool autoSortingOrder
    {
        get => _autoSortingOrder;
        set => Setter(ref _autoSortingOrder, value, static it => it.SetSortingOrder());
    }

    /// <summary>Takes the sorting layer of the canvas or camera rectangle above.</summary>
    public bool autoSortingLayer
    {
        get => _autoSortingLayer;
        set => Setter(ref _autoSortingLayer, value, static it => it.SetSortingLayer());
    }

    // How far the corners are moved, in the sprite's units; only a material with these properties shows it.
    public Vector2 bottomLeftVertexOffset
    {
        get => First(_vertexOffsetLeft);
        set => SetOffset(ref _vertexOffsetLeft, WithFirst(_vertexOffsetLeft, value));
    }

    public Vector2 topLeftVertexOffset
    {
        get => Second(_vertexOffsetLeft);
        set => SetOffset(ref _vertexOffsetLeft, WithSecond(_vertexOffsetLeft, value));
    }

    public Vector2 topRightVertexOffset
    {
        get => First(_vertexOffsetRight);
        set => SetOffset(ref _vertexOffsetRight, WithFirst(_vertexOffsetRight, value));
    }

    public Vector2 bottomRightVertexOffset
    {
        get => Second(_vertexOffsetRight);
        set => SetOffset(ref _vertexOffsetRight, WithSecond(_vertexOffsetRight, value));
    }

    public Color bottomLeftColor { get => _vertexColors.bottomLeft; set => SetCorner(ref _vertexColors.bottomLeft, value); }

    public Color topLeftColor { get => _vertexColors.topLeft; set => SetCorner(ref _vertexColors.topLeft, value); }

    public Color topRightColor { get => _vertexColors.topRight; set => SetCorner(ref _vertexColors.topRight, value); }

    public Color bottomRightColor { get => _vertexColors.bottomRight; set => SetCorner(ref _vertexColors.bottomRight, value); }

    /// <summary>The empty edges of the rectangle: x bottom, y left, z top, w right.</summary>
    public Vector4 margins { get => _margins; set => Setter(ref _margins, value, static it => it.AdaptSize()); }

    /// <summary>2 doubles the size of each tile.</summary>
    public Vector2 tiledScale { get => _tiledScale; set => Setter(ref _tiledScale, value, static it => it.AdaptSize()); }

    /// <summary>Switches the renderer off while nothing of it can be seen.</summary>
    public bool disableWhenInvisible
    {
        get => _disableWhenInvisible;
        set => Setter(ref _disableWhenInvisible, value, static it => it.SetColor());
    }

    /// <summary>Added to the reference pixels per unit, which size the borders and tiles.</summary>
    public float pixelPerUnitModifier
    {
        get => _pixelPerUnitModifier;
        set => Setter(ref _pixelPerUnitModifier, value, static it => it.AdaptSize());
    }

    public PreserveAspect preserveAspect { get => _preserveAspect; set => Setter(ref _preserveAspect, value, static it => it.AdaptSize()); }

    static Vector2 First(Vector4 corners) => new(corners.X, corners.Y);
    static Vector2 Second(Vector4 corners) => new(corners.Z, corners.W);
    static Vector4 WithFirst(Vector4 corners, Vector2 value) => new(value, corners.Z, corners.W);
    static Vector4 WithSecond(Vector4 corners, Vector2 value) => new(corners.X, corners.Y, value.X, value.Y);

    void SetOffset(ref Vector4 field, Vector4 value) => Setter(ref field, value, static it => it.SetPropertyBlock());

    void SetCorner(ref Color field, Color value) => Setter(ref field, value, static it =>
    {
        it.SetPropertyBlock();
        it.SetColor();
    });

    /// <summary>Hands one value on to the renderer, when there is one.</summary>
    void Push(Action<SpriteRenderer, SpriteRendererUIAdapter> set)
    {
        if (spriteRenderer is { } renderer)
            set(renderer, this);
    }

    /// <summary>A picture that isn't centred on its pivot comes to lie elsewhere.</summary>
    void Flip()
    {
        Push(static (to, from) => (to.FlipX, to.FlipY) = (from._flipX, from._flipY));
        AdaptSize();
    }

    void ShowSprite()
    {
        if (spriteRenderer is not { } renderer)
            return;
        renderer.Sprite = _sprite;
        AdaptSize();
        RebuildLayout();
        if (_raycastType == RaycastType.Sprite)
            SetRayCast();
    }
}
