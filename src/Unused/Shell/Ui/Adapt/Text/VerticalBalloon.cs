namespace Zivazo;

/// <summary>A speech balloon of an upper and a lower piece that meet at a seam, which can lie anywhere along its height.</summary>
public sealed class VerticalBalloon : LayoutElement
{
    public RectTransform? top;
    public RectTransform? bottom;
    int paddingTop, paddingBottom;
    float anchor;

    /// <summary>The balloon fills its parent, whatever the layout around it does.</summary>
    public override bool IgnoreLayout => true;

    /// <summary>The seam: 0 at the bottom, 1 at the top.</summary>
    public float Anchor { get => anchor; set => Set(ref anchor, value); }

    /// <summary>How far below the top the highest seam lies.</summary>
    public int PaddingTop { get => paddingTop; set => Set(ref paddingTop, value); }

    /// <summary>How far above the bottom the lowest seam lies.</summary>
    public int PaddingBottom { get => paddingBottom; set => Set(ref paddingBottom, value); }

    public void SetBalloon()
    {
        RectTransform.Stretch();
        if (!top.IsPresent() || !bottom.IsPresent())
            return;
        anchor = Math.Clamp(anchor, 0, 1);
        var shift = anchor * paddingTop - (1 - anchor) * paddingBottom;
        Place(top, anchor, 1, pivot: 1, shift);
        Place(bottom, 0, anchor, pivot: 0, -shift);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        SetBalloon();
    }

    protected override void OnRectChanged() => SetBalloon();

    protected override void OnSettingChanged() => SetBalloon();

    static void Place(RectTransform piece, float from, float to, float pivot, float taller)
    {
        piece.AnchorMin = new Vector2(0, from);
        piece.AnchorMax = new Vector2(1, to);
        piece.Pivot = new Vector2(0.5f, pivot);
        piece.AnchoredPosition = Vector2.Zero;
        piece.SizeDelta = new Vector2(0, taller);
    }
}
