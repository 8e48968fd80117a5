namespace Zivazo;

/// <summary>Keeps the object on a point of another rectangle, which may be another one upright than across.</summary>
public sealed class DualAnchorToRectTransform : Component
{
    static readonly Vector2 Middle = new(0.5f);

    public RectTransform? targetPortrait;
    public Vector2 targetPivotPortrait = Middle;
    public Vector2 pivotPortrait = Middle;
    public Vector2 offsetPortrait;

    public RectTransform? targetLandscape;
    public Vector2 targetPivotLandscape = Middle;
    public Vector2 pivotLandscape = Middle;
    public Vector2 offsetLandscape;

    RectTransform? me;
    Canvas? myCanvas;

    /// <summary>Places the object now, also after it has moved to another canvas.</summary>
    public void Anchor()
    {
        (me, myCanvas) = (SceneObject.RectTransform, GetComponentInParent<Canvas>());
        Place();
    }

    protected override void OnEnable() => Anchor();

    protected override void OnLateUpdate() => Place();

    void Place()
    {
        var isLandscape = OrientationManager.CurrentOrientation == DisplayOrientation.LandscapeLeft;
        var target = isLandscape ? targetLandscape : targetPortrait;
        if (!me.IsPresent() || !target.IsPresent())
            return;
        me.HasChanged = target.HasChanged = false;
        me.Pivot = isLandscape ? pivotLandscape : pivotPortrait;
        me.AnchorTo(
            target, isLandscape ? targetPivotLandscape : targetPivotPortrait, isLandscape ? offsetLandscape : offsetPortrait, myCanvas);
    }
}

/// <summary>Keeps the object on a point of another rectangle.</summary>
public sealed class AnchorToRectTrasform : Component
{
    public RectTransform? target;
    public Vector2 attachPivot = new(0.5f);

    /// <summary>The distance from that point.</summary>
    public Vector2 attachPosition;

    RectTransform? me;
    Canvas? canvas;

    /// <inheritdoc cref="DualAnchorToRectTransform.Anchor"/>
    public void ManualAnchor()
    {
        (me, canvas) = (SceneObject.RectTransform, GetComponentInParent<Canvas>());
        Place();
    }

    protected override void OnEnable() => ManualAnchor();

    protected override void OnLateUpdate() => Place();

    void Place()
    {
        if (me.IsPresent() && target.IsPresent())
            me.AnchorTo(target, attachPivot, attachPosition, canvas);
    }
}
