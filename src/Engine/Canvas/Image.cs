namespace Harbinet.Engine;

public enum ImageType
{
    Simple,
    Sliced,
    Tiled,
    Filled,
}

public enum FillMethod
{
    Horizontal,
    Vertical,
    Radial90,
    Radial180,
    Radial360,
}

/// <summary>Shows a sprite, or a plain rectangle without one.</summary>
public sealed class Image : Graphic, ILayoutElement
{
    Sprite? sprite;
    ImageType imageType;
    FillMethod fillMethod = FillMethod.Radial360;
    float fillAmount = 1;
    int fillOrigin;
    bool fillClockwise = true;
    bool preserveAspect;
    bool fillCenter = true;
    float pixelsPerUnitMultiplier = 1;

    public Sprite? Sprite { get => sprite; set => Set(ref sprite, value); }

    public ImageType ImageType { get => imageType; set => Set(ref imageType, value); }

    public FillMethod FillMethod { get => fillMethod; set => Set(ref fillMethod, value); }

    /// <summary>The share that shows, from 0 to 1.</summary>
    public float FillAmount { get => fillAmount; set => Set(ref fillAmount, Math.Clamp(value, 0, 1)); }

    /// <summary>
    /// Where filling starts. Horizontal: left, right. Vertical: bottom, top. Radial90: the corners from the lower left
    /// clockwise. Radial180: bottom, left, top, right. Radial360: bottom, right, top, left.
    /// </summary>
    public int FillOrigin { get => fillOrigin; set => Set(ref fillOrigin, value); }

    public bool FillClockwise { get => fillClockwise; set => Set(ref fillClockwise, value); }

    public bool PreserveAspect { get => preserveAspect; set => Set(ref preserveAspect, value); }

    /// <summary>Whether a sliced picture shows its middle.</summary>
    public bool FillCenter { get => fillCenter; set => Set(ref fillCenter, value); }

    /// <summary>Above 1 makes borders and tiles smaller.</summary>
    public float PixelsPerUnitMultiplier { get => pixelsPerUnitMultiplier; set => Set(ref pixelsPerUnitMultiplier, value); }

    public float MinWidth => 0;
    public float PreferredWidth => sprite.IsPresent() ? sprite.Rect.Width : 0;
    public float FlexibleWidth => -1;
    public float MinHeight => 0;
    public float PreferredHeight => sprite.IsPresent() ? sprite.Rect.Height : 0;
    public float FlexibleHeight => -1;
    public int LayoutPriority => 0;
    public void CalculateHorizontal() { }
    public void CalculateVertical() { }

    /// <summary>Gives the rectangle the size of the sprite.</summary>
    public void SetNativeSize()
    {
        if (!sprite.IsPresent())
            return;
        RectTransform.AnchorMax = RectTransform.AnchorMin;
        RectTransform.SizeDelta = new(PreferredWidth, PreferredHeight);
    }

    public override void Draw(DrawContext context) { }
}
