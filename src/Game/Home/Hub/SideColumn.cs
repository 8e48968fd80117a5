namespace Harbinet.Home;

/// <summary>
/// The buttons down one side of the home: one column upright, beside the tiles; two across, from the window's edge. Where there are many
/// they move closer together, since the castle stands below them.
/// </summary>
public sealed class SideColumn : WindowFollower
{
    const float ManyAcross = 0.8f;

    public bool isLeft;

    /// <summary>Stands below the column, and makes room for a third row.</summary>
    public Image? host;

    bool isCrowded;

    /// <summary>
    /// Upright, the castle stands below the right column only, and a host below the left one while there is room for her.
    /// </summary>
    int Few => !isLeft || ScreenShape.IsLandscape ? 4 : host is { SceneObject.ActiveInHierarchy: true } ? 5 : 6;

    bool IsCrowded => HomeContainerAdapter.CountTiles(GetComponent<GridLayoutGroup>()!) > Few;

    public override void FindPlace()
    {
        isCrowded = IsCrowded;
        var (isWide, edge, grid) = (ScreenShape.IsLandscape, isLeft ? 0f : 1f, GetComponent<GridLayoutGroup>()!);
        (grid.ConstraintCount, grid.Spacing) = isWide ? (2, new Vector2(14, 16)) : (1, new Vector2(0, isCrowded ? 14 : 34));
        RectTransform.AnchorMin = RectTransform.AnchorMax = new Vector2(edge, 0.5f);
        (RectTransform.Pivot, RectTransform.SizeDelta) = (new Vector2(edge, 1), new Vector2(isWide ? 306 : 146, 800));
        var margin = Theme.Margin + ScreenShape.SpareWidthUpright / 2;
        RectTransform.AnchoredPosition = new Vector2(isLeft ? margin : -margin, isWide ? 290 : 510);
        var scale = isWide && isCrowded ? ManyAcross : 1;
        RectTransform.LocalScale = new Vector3(scale, scale, 1);
        host?.Enabled = scale == 1;
    }

    protected override void OnLateUpdate()
    {
        if (IsCrowded != isCrowded)
            FindPlace();
    }
}
