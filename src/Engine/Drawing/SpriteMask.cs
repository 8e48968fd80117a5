using SkiaSharp;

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
    SKColorFilter? threshold;
    float thresholdCutoff;

    public Sprite? Sprite { get => sprite; set => Set(ref sprite, value); }

    /// <summary>From which alpha on the sprite belongs to the shape.</summary>
    public float AlphaCutoff { get => alphaCutoff; set => Set(ref alphaCutoff, value); }

    /// <summary>Only renderers from the back end to the front end are masked, both included; without it, all are.</summary>
    public bool IsCustomRangeActive { get => isCustomRangeActive; set => Set(ref isCustomRangeActive, value); }

    public int FrontSortingLayerId { get => frontSortingLayerId; set => Set(ref frontSortingLayerId, value); }

    public int FrontSortingOrder { get => frontSortingOrder; set => Set(ref frontSortingOrder, value); }

    public int BackSortingLayerId { get => backSortingLayerId; set => Set(ref backSortingLayerId, value); }

    public int BackSortingOrder { get => backSortingOrder; set => Set(ref backSortingOrder, value); }

    public SpriteSortPoint SpriteSortPoint { get; set; }

    /// <summary>Turns the sprite's alpha into the shape: nothing below the cutoff, and soon everything above it.</summary>
    internal SKColorFilter Threshold
    {
        get
        {
            if (threshold is not null && thresholdCutoff == alphaCutoff)
                return threshold;
            var alphas = new byte[256];
            for (var i = 0; i < alphas.Length; i++)
                alphas[i] = (byte)Math.Clamp((i / 255f - alphaCutoff) * 4 * 255, 0, 255);
            var same = new byte[256];
            for (var i = 0; i < same.Length; i++)
                same[i] = (byte)i;
            thresholdCutoff = alphaCutoff;
            return threshold = SKColorFilter.CreateTable(alphas, same, same, same);
        }
    }

    internal bool Reaches(int layer, int order) => sprite.IsPresent()
        && (!isCustomRangeActive
            || ((layer, order).CompareTo((backSortingLayerId, backSortingOrder)) >= 0
                && (layer, order).CompareTo((frontSortingLayerId, frontSortingOrder)) <= 0));

    protected override void OnSettingChanged() => World.NeedsDrawing();
}
