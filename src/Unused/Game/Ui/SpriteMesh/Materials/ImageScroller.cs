/// <summary>
/// Moves one edge of its rectangle outwards by up to the size of a sprite, so that a tiled image on it seems to scroll
/// without end. It draws nothing itself.
/// </summary>
public sealed class ImageScroller : Component
{
    /// <summary>The edge that moves.</summary>
    public enum ScrollDirection
    {
        Top,
        Right,
        Bottom,
        Left,
    }

    float _scrollAmount;
    Sprite? _sprite;
    ScrollDirection _scrollDirection;
    /// <summary>Scrolls by itself from the start.</summary>
    public bool auto;
    /// <summary>Seconds for one sprite's length.</summary>
    public float speed = 1;
    Vector2 spriteSize;

    public RectTransform rect => RectTransform;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            _sprite = value;
            SetSpriteSize(value);
        }
    }

    /// <summary>In shares of the sprite's size; whole ones don't count.</summary>
    public float scrollAmount
    {
        get => _scrollAmount;
        set
        {
            _scrollAmount = Math.Clamp(value - MathF.Floor(value), 0, 1);
            SetScroll(_scrollAmount);
        }
    }

    public ScrollDirection scrollDirection
    {
        get => _scrollDirection;
        set
        {
            if (_scrollDirection == value)
                return;
            ResetScrollValue();
            _scrollDirection = value;
        }
    }

    public void SetSpriteSize(Sprite? sprite) => spriteSize = sprite.OrNull()?.Rect.Size ?? Vector2.One;

    public void SetScroll(float offset)
    {
        if (!_sprite.IsPresent())
            return;
        switch (_scrollDirection)
        {
            case ScrollDirection.Top:
                rect.OffsetMax = rect.OffsetMax with { Y = spriteSize.Y * offset };
                break;
            case ScrollDirection.Right:
                rect.OffsetMax = rect.OffsetMax with { X = spriteSize.X * offset };
                break;
            case ScrollDirection.Bottom:
                rect.OffsetMin = rect.OffsetMin with { Y = -spriteSize.Y * offset };
                break;
            case ScrollDirection.Left:
                rect.OffsetMin = rect.OffsetMin with { X = -spriteSize.X * offset };
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(scrollDirection), _scrollDirection, "No such edge.");
        }
    }

    public void ResetScrollValue() => (rect.OffsetMin, rect.OffsetMax) = (Vector2.Zero, Vector2.Zero);

    protected override void OnStart()
    {
        SetSpriteSize(_sprite);
        if (auto && speed > 0)
            Tweens.To(static () => 0f, value => scrollAmount = value, 1, speed).SetEase(Ease.Linear).SetLoops(-1).SetTarget(this);
    }
}
