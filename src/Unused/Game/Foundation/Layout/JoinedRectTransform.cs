namespace Harbinet.FoundationEngine;

/// <summary>Keeps its rectangle exactly over another one, wherever in the hierarchy that is.</summary>
public class JoinedRectTransform : Component
{
    public RectTransform? source;

    /// <summary>Also switches the own object with the source's. Once off, it only follows again after it is switched on.</summary>
    public bool linkActiveState;

    protected override void OnEnable() => ApplySource();

    protected override void OnLateUpdate() => ApplySource();

    void ApplySource()
    {
        if (!source.IsPresent())
            return;
        var me = RectTransform;
        me.Pivot = source.Pivot;
        me.AnchorMin = me.AnchorMax = new Vector2(0.5f);
        me.SizeDelta = source.GetSize();
        me.LocalScale = source.LocalScale;
        me.Position = new Vector3(source.PointAt(source.Pivot), source.Position.Z);
        if (linkActiveState)
            SceneObject.SetActiveIfNot(source.SceneObject.ActiveSelf);
    }
}
