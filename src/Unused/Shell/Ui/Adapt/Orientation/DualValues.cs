namespace Harbinet.FoundationEngine;

/// <summary>Enables another component in one orientation only, or in both or neither.</summary>
public class DualEnable : OrientationBehaviour
{
    public Component? component;
    public bool portrait;
    public bool landscape;

    protected override void ApplyOrientation(bool landscape)
    {
        if (component.IsPresent())
            component.Enabled = landscape ? this.landscape : portrait;
    }
}

public class DualFontSize : OrientationBehaviour
{
    public int portraitSize;

    /// <summary>Whether the text may shrink to fit, down to the smallest size.</summary>
    public bool portraitBestFit;
    public int portraitMinSize;
    public int landscapeSize;
    public bool landscapeBestFit;
    public int landscapeMinSize;

    protected override void ApplyOrientation(bool landscape)
    {
        if (GetComponent<TextLabel>() is not { } label)
            return;
        label.FontSize = label.MaxSize = landscape ? landscapeSize : portraitSize;
        label.AutoSize = landscape ? landscapeBestFit : portraitBestFit;
        label.MinSize = landscape ? landscapeMinSize : portraitMinSize;
    }
}

public class DualGridSpacing : OrientationBehaviour
{
    public Vector2 portrait;
    public Vector2 landscape;
    public GridConstraint constraintLandscape;
    public GridConstraint constraintPortrait;
    public int constraintCountLandscape;
    public int constraintCountPortrait;

    protected override void ApplyOrientation(bool landscape)
    {
        if (GetComponent<GridLayoutGroup>() is not { } grid)
            return;
        grid.Spacing = landscape ? this.landscape : portrait;
        grid.Constraint = landscape ? constraintLandscape : constraintPortrait;
        grid.ConstraintCount = landscape ? constraintCountLandscape : constraintCountPortrait;
        LayoutRebuilder.ForceRebuildImmediate(RectTransform);
    }
}

public class DualSizeDelta : OrientationBehaviour
{
    /// <summary>Whether the width is set.</summary>
    public bool x = true;

    /// <summary>Whether the height is set.</summary>
    public bool y = true;

    public Vector2 portrait;
    public Vector2 landscape;

    protected override void ApplyOrientation(bool landscape)
    {
        if (SceneObject.RectTransform is not { } rect)
            return;
        var wanted = landscape ? this.landscape : portrait;
        rect.SizeDelta = new Vector2(x ? wanted.X : rect.SizeDelta.X, y ? wanted.Y : rect.SizeDelta.Y);
        LayoutRebuilder.ForceRebuildImmediate(rect);
    }
}

/// <summary>Sorts the children by a list for each orientation; hidden and unlisted ones stay where they are.</summary>
public class DualChildrenOrder : OrientationBehaviour
{
    public List<Transform>? portrait;
    public List<Transform>? landscape;

    /// <summary>The portrait order holds even before the screen was measured.</summary>
    protected override bool AppliesOnEnable => true;

    protected override void ApplyOrientation(bool landscape) => SetOrder(landscape ? this.landscape : portrait);

    void SetOrder(List<Transform>? order)
    {
        // In the list's order, so that no later move pushes an earlier one away.
        for (var place = 0; place < order?.Count; place++)
            if (order[place] is { IsDestroyed: false, SceneObject.ActiveSelf: true } child && child.Parent == Transform)
                child.SiblingIndex = place;
    }
}
