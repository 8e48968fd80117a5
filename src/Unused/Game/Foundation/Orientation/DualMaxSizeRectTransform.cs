/*
 * Adds the MaxSize limits to the rectangle copy inherited from DualRectTransform.
 */
namespace Harbinet.FoundationEngine;

/// <summary>Also takes over the largest size that the reference may have.</summary>
public class DualMaxSizeRectTransform : DualRectTransform
{
    protected override void ApplyOrientation(RectTransform? target, RectTransform? reference)
    {
        if (!target.IsPresent() || !reference.IsPresent())
            return;
        var own = target.SceneObject.GetOrAddComponent<MaxSize>();
        // A reference without the component gets one with both axes unlimited, which then switches
        // the target's limits off too.
        var wanted = reference.SceneObject.GetOrAddComponent<MaxSize>();
        base.ApplyOrientation(target, reference);
        (own.anchorMax, own.anchorMin) = (wanted.anchorMax, wanted.anchorMin);
        (own.applyX, own.applyY) = (wanted.applyX, wanted.applyY);
        (own.maxAnchoredPosition, own.maxSize) = (wanted.maxAnchoredPosition, wanted.maxSize);
        // Comes last, since it refits the rectangle just copied by the base, using the new limits.
        own.Apply();
    }
}
