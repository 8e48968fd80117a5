using System.Collections;
using Harbinet.Foundation;

namespace Zivazo;

/// <summary>Lays a rectangle across its parent: it takes the references that are turned by a quarter and swaps width and height.</summary>
public sealed class DualRotatedRectTransform : DualRectTransform
{
    /// <summary>The parent's size for which the rectangle was last laid out.</summary>
    Vector2 seenParent;

    protected override void ApplyOrientation(RectTransform? target, RectTransform? reference)
    {
        if (!target.IsPresent() || !reference.IsPresent() || !SceneObject.ActiveInHierarchy || !IsQuarterTurn(reference.LocalRotation))
            return;
        StartRoutine(ApplyNextFrame(target, reference));
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (Transform.Parent is not RectTransform parent || parent.Size == seenParent)
            return;
        seenParent = parent.Size;
        ApplyCurrentOrientation();
    }

    static IEnumerator ApplyNextFrame(RectTransform target, RectTransform reference)
    {
        yield return null;
        if (!target.IsPresent() || !reference.IsPresent())
            yield break;
        var (from, to) = (reference.AnchorMin, reference.AnchorMax);
        var around = reference.Parent is RectTransform parent ? parent.Size : new Vector2(Screen.Width, Screen.Height);
        target.AnchorMin = target.AnchorMax = (from + to) / 2;
        target.SizeDelta = new Vector2(around.Y, around.X) * (to - from);
        target.Pivot = reference.Pivot;
        target.AnchoredPosition = reference.AnchoredPosition;
        target.EulerAngles = reference.EulerAngles;
        target.LocalScale = reference.LocalScale;
        target.HasChanged = true;
    }

    static bool IsQuarterTurn(float degrees)
    {
        var turned = (degrees % 360 + 360) % 360;
        return turned.IsCloseTo(90) || turned.IsCloseTo(270);
    }
}
