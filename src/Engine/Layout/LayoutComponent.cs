namespace Harbinet.Engine;

/// <summary>Something that the layout around it depends on: it is rebuilt when this comes, goes or is set otherwise.</summary>
public abstract class LayoutComponent : Component
{
    public void MarkForRebuild()
    {
        if (IsActiveAndEnabled)
            LayoutRebuilder.MarkForRebuild(RectTransform);
    }

    protected override void OnEnable() => MarkForRebuild();

    protected override void OnDisable() => LayoutRebuilder.MarkForRebuild(RectTransform);

    protected override void OnSettingChanged() => MarkForRebuild();

    protected internal override void OnAnimationApplied() => MarkForRebuild();
}
