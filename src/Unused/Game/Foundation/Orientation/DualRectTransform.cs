/*
 * Copies position, rotation, scale, anchors, size and pivot between a live rectangle and its
 * portrait and landscape references. Initialize prepares the references, and the same copy method
 * then serves both directions.
 */
namespace Harbinet.FoundationEngine;

/// <summary>One place, size and scale upright, another one across.</summary>
public class DualRectTransform : OrientationListener<RectTransform>
{
    public override RectTransform? Target => SceneObject.RectTransform;

    protected override void ApplyOrientation(RectTransform? target, RectTransform? reference)
    {
        if (!target.IsPresent() || !reference.IsPresent())
            return;
        target.AnchoredPosition = reference.AnchoredPosition;
        target.EulerAngles = reference.EulerAngles;
        target.LocalScale = reference.LocalScale;
        target.AnchorMax = reference.AnchorMax;
        target.AnchorMin = reference.AnchorMin;
        target.SizeDelta = reference.SizeDelta;
        target.Pivot = reference.Pivot;
        LayoutRebuilder.ForceRebuildImmediate(target);
        target.HasChanged = true;
    }

    public override void Initialize()
    {
        portrait = Reference(portrait, $"{Name} P", 1);
        landscape = Reference(landscape, $"{Name} L", 2);
    }

    RectTransform Reference(RectTransform? present, string name, int placesBehind)
    {
        // A reference is kept only under the expected name, so after the object is renamed another
        // one is looked up or created.
        if (present.IsPresent() && present.Name == name)
            return present;
        // Has to be asked before the next call, which creates the missing reference.
        var isNew = Transform.Parent?.Find(name) is null;
        var reference = FindOrCreateReference(name, placesBehind);
        // The roles are swapped here: a new reference starts out as a copy of the target.
        // Overrides in subclasses run as well.
        if (isNew)
            ApplyOrientation(reference, Target);
        return reference;
    }
}
