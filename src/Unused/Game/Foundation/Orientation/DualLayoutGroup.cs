using System.Collections;

namespace Harbinet.FoundationEngine;

/// <summary>A row upright and a column across, or the other way round, or the same kind with other settings.</summary>
public class DualLayoutGroup : DualRectTransform
{
    /// <summary>The group that was last set up on the target.</summary>
    HorizontalOrVerticalLayoutGroup? current;

    Routine? replacing;

    protected override void ApplyOrientation(RectTransform? target, RectTransform? reference)
    {
        if (!target.IsPresent() || !reference.IsPresent())
            return;
        var wanted = reference.GetComponent<HorizontalOrVerticalLayoutGroup>();
        var keep = current.IsPresent() && wanted is not null && wanted is HorizontalLayoutGroup == current is HorizontalLayoutGroup;
        // The screen may turn again before the new group is there.
        replacing?.Stop();
        if (!keep)
            target.SceneObject.DestroyComponent<HorizontalOrVerticalLayoutGroup>();
        base.ApplyOrientation(target, reference);

        if (keep)
            ApplyLayout(current, wanted);
        else if (wanted is HorizontalLayoutGroup)
            AddHorizontalAndApply(target, wanted);
        else if (wanted is VerticalLayoutGroup)
            AddVerticalAndApply(target, wanted);
    }

    void AddHorizontalAndApply(RectTransform target, HorizontalOrVerticalLayoutGroup reference) =>
        replacing = StartRoutine(AddAndApply<HorizontalLayoutGroup>(target, reference));

    void AddVerticalAndApply(RectTransform target, HorizontalOrVerticalLayoutGroup reference) =>
        replacing = StartRoutine(AddAndApply<VerticalLayoutGroup>(target, reference));

    /// <summary>The former group is gone one frame later.</summary>
    IEnumerator AddAndApply<T>(RectTransform target, HorizontalOrVerticalLayoutGroup reference)
        where T : HorizontalOrVerticalLayoutGroup, new()
    {
        yield return null;
        ApplyLayout(target.SceneObject.AddComponent<T>(), reference);
    }

    void ApplyLayout(HorizontalOrVerticalLayoutGroup? target, HorizontalOrVerticalLayoutGroup? reference)
    {
        if (!target.IsPresent() || !reference.IsPresent())
            return;
        current = target;
        target.ChildAlignment = reference.ChildAlignment;
        target.ChildControlHeight = reference.ChildControlHeight;
        target.ChildControlWidth = reference.ChildControlWidth;
        target.ChildForceExpandHeight = reference.ChildForceExpandHeight;
        target.ChildForceExpandWidth = reference.ChildForceExpandWidth;
        target.Padding = reference.Padding;
        target.Spacing = reference.Spacing;
    }
}
