namespace Harbinet.Restaurant;

/// <summary>A storey of the tower, which knows whether any of it is in sight.</summary>
public class FoodPalaceActivableCell : Component
{
    readonly Vector2[] cellCorners = new Vector2[4];
    Vector2[]? viewportCorners;
    bool cachedActivation;

    public bool IsActive => cachedActivation;

    /// <summary>Something goes on here that must not end when the storey gets out of sight.</summary>
    protected virtual bool IsNeeded => false;

    /// <summary>The window behind which the tower scrolls. Give it again when it has another place or size.</summary>
    public RectTransform ViewPortRectTransform
    {
        set
        {
            value.GetWorldCorners(viewportCorners ??= new Vector2[4]);
            UpdateActivation();
        }
    }

    public void UpdateActivation()
    {
        if (viewportCorners is not { } view)
            return;
        RectTransform.GetWorldCorners(cellCorners);
        var activation = cellCorners[1].Y > view[0].Y && cellCorners[0].Y < view[1].Y;
        if (activation == cachedActivation || (!activation && IsNeeded))
            return;
        OnCellActivation(activation);
        cachedActivation = activation;
    }

    protected virtual void OnCellActivation(bool activation) { }
}

/// <summary>Tells others when it comes into sight and goes.</summary>
public class FoodPalaceCellActivationEvents : FoodPalaceActivableCell
{
    public SceneEvent CellActivation = new(), CellDeactivation = new();

    protected override void OnCellActivation(bool activation) => (activation ? CellActivation : CellDeactivation).Invoke();
}
