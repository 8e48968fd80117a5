namespace Harbinet.Scripts.SpriteRendererUI;

/// <summary>
/// Cuts sprites and <see cref="SpriteRendererUIAdapter"/>s that ask for it to a sprite's shape, laid over a rectangle of
/// the interface. The mask itself sits on a child object.
/// </summary>
public sealed class SpriteUIMask : SpriteOwner<SpriteUIMask, SpriteMask>
{
    /// <summary>How the mask keeps its sprite's shape.</summary>
    public enum PreserveAspect
    {
        Off,
        On,
        ConstrainToX,
        ConstrainToY,
    }

    internal float _alphaCutoff = 0.2f;
    internal bool _isCustomRangeActive;
    internal int _backSortingOrder;
    internal int _frontSortingOrder;
    internal int _backSortingLayerID;
    internal int _frontSortingLayerID;
    internal SpriteSortPoint _spriteSortPoint;
    internal PreserveAspect _preserveAspect;
    Vector2 _cachedSize;
    (Sprite? Sprite, PreserveAspect Aspect) applied;

    public Sprite? sprite
    {
        get => _sprite;
        set => Setter(ref _sprite, value, static it =>
        {
            it.InitializeSpriteMask();
            it.AdaptSize();
            it.RebuildLayout();
        });
    }

    /// <summary>From which alpha on the sprite belongs to the shape.</summary>
    public float alphaCutoff { get => _alphaCutoff; set => Setter(ref _alphaCutoff, value, static it => it.InitializeSpriteMask()); }

    /// <summary>Only sprites between the back and the front end are cut.</summary>
    public bool isCustomRangeActive
    {
        get => _isCustomRangeActive;
        set => Setter(ref _isCustomRangeActive, value, static it => it.InitializeSpriteMask());
    }

    public int backSortingOrder
    {
        get => _backSortingOrder;
        set => Setter(ref _backSortingOrder, value, static it => it.InitializeSpriteMask());
    }

    public int frontSortingOrder
    {
        get => _frontSortingOrder;
        set => Setter(ref _frontSortingOrder, value, static it => it.InitializeSpriteMask());
    }

    public int backSortingLayerId
    {
        get => _backSortingLayerID;
        set => Setter(ref _backSortingLayerID, value, static it => it.InitializeSpriteMask());
    }

    public int frontSortingLayerId
    {
        get => _frontSortingLayerID;
        set => Setter(ref _frontSortingLayerID, value, static it => it.InitializeSpriteMask());
    }

    public SpriteSortPoint spriteSortPoint
    {
        get => _spriteSortPoint;
        set => Setter(ref _spriteSortPoint, value, static it => it.InitializeSpriteMask());
    }

    public PreserveAspect preserveAspect { get => _preserveAspect; set => Setter(ref _preserveAspect, value, static it => it.AdaptSize()); }

    public string spriteMaskName => Name + " Sprite Mask";

    /// <summary>The mask on the child object, found or made when asked for; null while the scene isn't loaded.</summary>
    public SpriteMask? spriteMask => Driven;

    protected override string DrivenName => spriteMaskName;

    /// <summary>Hands every setting to the mask; what it has already costs nothing.</summary>
    public void InitializeSpriteMask()
    {
        if (spriteMask is not { } mask)
            return;
        mask.Sprite = _sprite;
        mask.AlphaCutoff = _alphaCutoff;
        mask.IsCustomRangeActive = _isCustomRangeActive;
        mask.FrontSortingOrder = _frontSortingOrder;
        mask.FrontSortingLayerId = _frontSortingLayerID;
        mask.BackSortingOrder = _backSortingOrder;
        mask.BackSortingLayerId = _backSortingLayerID;
        mask.SpriteSortPoint = _spriteSortPoint;
    }

    public void AlignAll() => applied = (_sprite, _preserveAspect);

    /// <summary>Lays the mask over the rectangle; without anything to cut by, it is off.</summary>
    public void AdaptSize()
    {
        if (spriteMask is not { } mask)
            return;
        _cachedSize = rect?.Size ?? default;
        if (!IsRenderable())
        {
            mask.Enabled = false;
            return;
        }

        mask.Enabled = true;
        mask.Transform.LocalPosition = new Vector3(SpriteFit.PlaceOfPivot(rect!, _sprite!), 0);
        BuildSimple(mask);
    }

    protected override void OnEnable()
    {
        InitializeSpriteMask();
        AlignAll();
        AdaptSize();
    }

    protected override void OnDisable()
    {
        if (PresentDriven is { } mask)
            mask.Enabled = false;
    }

    protected override void OnRectChanged()
    {
        if (rect is { } own && own.Size != _cachedSize)
            AdaptSize();
    }

    protected override void OnParentChanged() => AdaptSize();

    protected override void OnAnimationApplied()
    {
        InitializeSpriteMask();
        var isOtherSprite = !IsAligned(_sprite, ref applied.Sprite);
        if (!IsAligned(_preserveAspect, ref applied.Aspect) | isOtherSprite)
            AdaptSize();
        if (isOtherSprite)
            RebuildLayout();
    }

    bool IsRenderable() => IsActiveAndEnabled && _sprite.IsPresent() && rect is { Width: not 0, Height: not 0 };

    void BuildSimple(SpriteMask mask)
    {
        var own = _sprite!.Rect.Size / _sprite.PixelsPerUnit;
        var (at, worldScale) = (rect!, SpriteFit.WorldScale(rect!));
        var room = at.Size * worldScale;
        var covered = _preserveAspect switch
        {
            PreserveAspect.Off => room,
            PreserveAspect.On => SpriteFit.Inside(own, room),
            PreserveAspect.ConstrainToX => SpriteFit.ToWidth(own, room),
            PreserveAspect.ConstrainToY => SpriteFit.ToHeight(own, room),
            _ => throw new ArgumentOutOfRangeException(nameof(preserveAspect), $"Aspect {_preserveAspect} not supported"),
        };
        var scale = Vector2.Abs(covered / worldScale) / own;
        // A mirrored rectangle doesn't mirror its mask.
        mask.Transform.LocalScale = new Vector3(at.LocalScale.X < 0 ? -scale.X : scale.X, at.LocalScale.Y < 0 ? -scale.Y : scale.Y, 0);
    }
}
