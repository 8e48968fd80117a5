namespace Zivazo;

/// <summary>A scroll view whose content can be pulled past each edge by a set distance only.</summary>
public class ElasticScrollRectClamp : ScrollRect
{
    float botLimit, topLimit, leftLimit, rightLimit;
    Vector2 clampLimitBottomLeft, clampLimitTopRight;

    public float BotLimit { get => botLimit; set => Set(ref botLimit, value); }

    public float TopLimit { get => topLimit; set => Set(ref topLimit, value); }

    public float LeftLimit { get => leftLimit; set => Set(ref leftLimit, value); }

    public float RightLimit { get => rightLimit; set => Set(ref rightLimit, value); }

    /// <summary>Finds how far the content may go. Without content the former bounds hold.</summary>
    public void RecalculateClampValues()
    {
        if (Content is not { } content)
            return;
        // Content that is smaller than the view has no way to go but past the edges.
        var over = Vector2.Max(content.Size - View.Size, Vector2.Zero);
        clampLimitBottomLeft = over * content.Pivot + new Vector2(leftLimit, botLimit);
        clampLimitTopRight = over * (content.Pivot - Vector2.One) - new Vector2(rightLimit, topLimit);
    }

    protected override void SetContentAnchoredPosition(Vector2 position)
    {
        if (!Horizontal && !Vertical)
            return;
        // The content may have grown since the last time.
        RecalculateClampValues();
        var clamped = Vector2.Clamp(position, clampLimitTopRight, clampLimitBottomLeft);
        base.SetContentAnchoredPosition(new Vector2(Horizontal ? clamped.X : position.X, Vertical ? clamped.Y : position.Y));
    }

    protected override void OnStart() => RecalculateClampValues();

    protected override void OnRectChanged() => RecalculateClampValues();

    protected override void OnSettingChanged() => RecalculateClampValues();

    protected override void OnAnimationApplied() => RecalculateClampValues();
}
