namespace Harbinet.Scripts.SpriteRendererUI;

// Laying the picture over the rectangle, and the moments at which that happens.
public partial class SpriteRendererUIAdapter
{
    const float LeastPixelsPerUnit = 0.01f;

    /// <summary>What was last applied of the settings that an animation may write.</summary>
    struct Applied
    {
        public PreserveAspect PreserveAspect;
        public Vector2 TiledScale;
        public bool DisableWhenInvisible;
        public Vector4 Margins;
        public Vector4 VertexOffsetLeft;
        public Vector4 VertexOffsetRight;
        public Color Color;
        public VertexColor VertexColors;
        public bool FlipX;
        public bool FlipY;
        public Material? Material;
        public Sprite? Sprite;
    }

    Vector2 _cachedSize;
    Applied applied;

    /// <summary>How many of the sprite's pixels make one unit of a border or a tile.</summary>
    public float getReferencePixelPerUnit => canvasScaler?.ReferencePixelsPerUnit ?? cameraRect?.referencePixelPerUnit ?? 100;

    /// <summary>Takes note of the current settings, so that only later changes count as an animation's.</summary>
    public void AlignAll() => applied = new Applied
    {
        PreserveAspect = _preserveAspect,
        TiledScale = _tiledScale,
        DisableWhenInvisible = _disableWhenInvisible,
        Margins = _margins,
        VertexOffsetLeft = _vertexOffsetLeft,
        VertexOffsetRight = _vertexOffsetRight,
        Color = color,
        VertexColors = _vertexColors,
        FlipX = _flipX,
        FlipY = _flipY,
        Material = _material,
        Sprite = _sprite,
    };

    /// <summary>Lays the picture over the rectangle and switches the renderer off when there is nothing to show.</summary>
    public void AdaptSize()
    {
        if (spriteRenderer is not { } renderer)
            return;
        // Also of a fit that shows nothing, or the way back from an empty rectangle would be no change.
        _cachedSize = rect?.Size ?? default;
        if (!IsRenderable())
        {
            renderer.Enabled = false;
            return;
        }

        if (!IsInvisible())
            renderer.Enabled = true;
        if (_drawMode == SpriteDrawMode.Tiled && (_tiledScale.X == 0 || _tiledScale.Y == 0))
            return;

        renderer.Transform.LocalPosition = new Vector3(MarginShift + SpriteFit.PlaceOfPivot(rect!, _sprite!, _flipX, _flipY), 0);
        renderer.Transform.LocalEulerAngles = Vector3.Zero;
        SetSortingLayer();
        SetPropertyBlock();
        switch (_drawMode)
        {
            case SpriteDrawMode.Simple:
                BuildSimple(renderer, GetWorldSize());
                break;
            case SpriteDrawMode.Sliced:
                BuildSliced(renderer, GetWorldSize());
                break;
            case SpriteDrawMode.Tiled:
                BuildTiled(renderer, GetWorldSize());
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(drawMode), $"Mode {_drawMode} not supported");
        }

        SetBox2DColliderSize(renderer);
    }

    protected override void OnEnable()
    {
        if (spriteRenderer is not { } renderer)
            return;
        InitializeSpriteRenderer();
        AlignAll();
        renderer.Enabled = true;
        OnCanvasGroupChangedInternal();
        InspectMaterialProperties();
        AdaptSize();
        // Asked for before the scene was loaded, when there was nothing yet to put it on.
        if (_raycastType != RaycastType.None && !_collider.IsPresent())
            SetRayCast();
    }

    protected override void OnDisable()
    {
        if (PresentDriven is { } renderer)
            renderer.Enabled = false;
    }

    protected override void OnRectChanged()
    {
        if (rect is { } own && own.Size != _cachedSize)
            AdaptSize();
    }

    protected override void OnParentChanged()
    {
        (_canvas, _canvasScaler, _cameraRect) = (null, null, null);
        OnCanvasGroupChangedInternal();
        AdaptSize();
        SetSortingLayer();
        SetSortingOrder();
    }

    protected override void OnCanvasGroupChanged() => OnCanvasGroupChangedInternal();

    protected override void OnAnimationApplied()
    {
        // No short cut between the comparisons: each also takes note of its value.
        var fit = !IsAligned(_preserveAspect, ref applied.PreserveAspect) | !IsAligned(_tiledScale, ref applied.TiledScale)
            | !IsAligned(_margins, ref applied.Margins);
        var recolor = !IsAligned(_disableWhenInvisible, ref applied.DisableWhenInvisible) | !IsAligned(color, ref applied.Color);
        var writeBlock = !IsAligned(_vertexOffsetLeft, ref applied.VertexOffsetLeft)
            | !IsAligned(_vertexOffsetRight, ref applied.VertexOffsetRight) | !IsAligned(_vertexColors, ref applied.VertexColors);
        if (!IsAligned(_flipX, ref applied.FlipX) | !IsAligned(_flipY, ref applied.FlipY))
            Flip();
        if (!IsAligned(_material, ref applied.Material))
        {
            Push(static (to, from) => to.SharedMaterial = from._material);
            InspectMaterialProperties();
            writeBlock = fit = true;
        }

        var isOtherSprite = !IsAligned(_sprite, ref applied.Sprite);
        if (isOtherSprite)
            Push(static (to, from) => to.Sprite = from._sprite);
        if (fit || isOtherSprite)
            AdaptSize();
        if (recolor)
            SetColor();
        if (writeBlock)
            SetPropertyBlock();
        if (isOtherSprite)
            RebuildLayout();
    }

    bool IsRenderable() => IsActiveAndEnabled && _sprite.IsPresent() && _material.IsPresent()
        && spriteRenderer is { Sprite: not null } && rect is { Width: not 0, Height: not 0 };

    /// <summary>From the rectangle's middle to that of the drawn area.</summary>
    Vector2 MarginShift => new Vector2(_margins.Y - _margins.W, _margins.X - _margins.Z) / 2;

    /// <summary>The drawn area in world units along the rectangle's own sides; negative where it is mirrored.</summary>
    Vector2 GetWorldSize()
    {
        var drawn = rect!.Size - new Vector2(_margins.Y + _margins.W, _margins.X + _margins.Z);
        return drawn * SpriteFit.WorldScale(rect);
    }

    void BuildSimple(SpriteRenderer renderer, Vector2 rectWorldSize)
    {
        var spriteSize = renderer.Sprite!.Rect.Size / _sprite!.PixelsPerUnit;
        var (own, worldScale) = (rect!, SpriteFit.WorldScale(rect!));
        var drawn = _preserveAspect switch
        {
            PreserveAspect.Off => rectWorldSize,
            PreserveAspect.On => SpriteFit.Inside(spriteSize, rectWorldSize),
            PreserveAspect.ConstrainToX => SpriteFit.ToWidth(spriteSize, rectWorldSize),
            PreserveAspect.ConstrainToY => SpriteFit.ToHeight(spriteSize, rectWorldSize),
            PreserveAspect.NativeSize => renderer.Sprite.Rect.Size * worldScale,
            _ => throw new ArgumentOutOfRangeException(nameof(preserveAspect), $"Aspect {_preserveAspect} not supported"),
        };
        var scale = Vector2.Abs(drawn / worldScale) / spriteSize;
        renderer.Transform.LocalScale = new Vector3(own.Width < 0 ? -scale.X : scale.X, own.Height < 0 ? -scale.Y : scale.Y, 0);
    }

    void BuildSliced(SpriteRenderer renderer, Vector2 rectWorldSize) => Spread(renderer, rectWorldSize, new Vector2(GetPixelPerUnit()));

    void BuildTiled(SpriteRenderer renderer, Vector2 rectWorldSize) => Spread(renderer, rectWorldSize, _tiledScale * GetPixelPerUnit());

    /// <summary>Gives the renderer as much room as it needs at a scale that the rectangle's size doesn't change.</summary>
    void Spread(SpriteRenderer renderer, Vector2 rectWorldSize, Vector2 scale)
    {
        var (own, worldScale) = (rect!, SpriteFit.WorldScale(rect!));
        renderer.Size = Vector2.Abs(rectWorldSize / worldScale / scale);
        var (isMirrored, isUpsideDown) = ((own.Width < 0) != (worldScale.X < 0), (own.Height < 0) != (worldScale.Y < 0));
        renderer.Transform.LocalScale = new Vector3(isMirrored ? -scale.X : scale.X, isUpsideDown ? -scale.Y : scale.Y, 0);
    }

    float GetPixelPerUnit() => Math.Max(LeastPixelsPerUnit, getReferencePixelPerUnit + _pixelPerUnitModifier);
}
