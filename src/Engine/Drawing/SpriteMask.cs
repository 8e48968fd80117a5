namespace Harbinet.Engine;

public enum SpriteSortPoint
{
    Center,
    Pivot,
}

/// <summary>Shows or hides parts of the sprite renderers that ask for it, by the shape of its sprite.</summary>
public sealed class SpriteMask : Component
{
    Sprite? sprite;
    float alphaCutoff = 0.2f;
    bool isCustomRangeActive;
    int frontSortingLayerId;
    int frontSortingOrder;
    int backSortingLayerId;
    int backSortingOrder;

    public Sprite? Sprite { get => sprite; set => Set(ref sprite, value); }

    /// <summary>From which alpha on the sprite belongs to the shape.</summary>
    public float AlphaCutoff { get => alphaCutoff; set => Set(ref alphaCutoff, value); }

    /// <summary>Only renderers behind the front end and from the back end on are masked; without it, all are.</summary>
    public bool IsCustomRangeActive { get => isCustomRangeActive; set => Set(ref isCustomRangeActive, value); }

    public int FrontSortingLayerId { get => frontSortingLayerId; set => Set(ref frontSortingLayerId, value); }

    public int FrontSortingOrder { get => frontSortingOrder; set => Set(ref frontSortingOrder, value); }

    public int BackSortingLayerId { get => backSortingLayerId; set => Set(ref backSortingLayerId, value); }

    public int BackSortingOrder { get => backSortingOrder; set => Set(ref backSortingOrder, value); }

    public SpriteSortPoint SpriteSortPoint { get; set; }

    protected override void OnEnable() => FrameRenderer.OrderChanged();

    protected override void OnDisable() => FrameRenderer.OrderChanged();

    static void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        World.NeedsDrawing();
    }
}
