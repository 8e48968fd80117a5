namespace Harbinet.FoundationEngine;

/// <summary>A grid whose cells share the whole width or height of a container.</summary>
public class AdaptiveGridLayout : GridLayoutGroup
{
    /// <summary>The own rectangle unless set.</summary>
    public RectTransform? container;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!container.IsPresent())
            container = RectTransform;
    }

    protected override void OnLateUpdate()
    {
        if (container is not { IsDestroyed: false, HasChanged: true })
            return;
        if (Constraint == GridConstraint.FixedColumnCount)
            CellSize = CellSize with { X = container.GetWidth() / ConstraintCount };
        else if (Constraint == GridConstraint.FixedRowCount)
            CellSize = CellSize with { Y = container.GetHeight() / ConstraintCount };
    }
}
