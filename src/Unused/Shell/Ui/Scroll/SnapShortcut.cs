using System.Collections;

namespace Harbinet.FoundationEngine;

/// <summary>
/// A bar of buttons for some of a picker's elements. A highlight slides over the button of the element that is nearest to
/// the middle, and that button widens.
/// </summary>
public class SnapShortcut : Component
{
    public SnapScroll? reference;

    /// <summary>The highlight.</summary>
    public RectTransform handle = null!;

    /// <summary>The elements that have a button, and their buttons in the same order.</summary>
    public List<RectTransform> referenceElements = [], localElements = [];

    public AnimationCurve centeringAnimationCurve = AnimationCurve.EaseInOut();

    /// <summary>Animations in a second.</summary>
    public float centeringSpeed = 10;

    /// <summary>The share of the bar that the current button takes, where the others take 1.</summary>
    public float expandedFlexibleWidth = 1.5f;

    // An invisible copy of the bar that already has the widths at which the buttons will arrive.
    RectTransform helpersContainer = null!;
    LayoutElement[] handleHelpers = [];
    LayoutElement[] localLayoutElements = [];
    RectTransform? lastCentered, currentCentered;
    Routine? centering;

    /// <summary>For the buttons: centres the element that belongs to the button of that index.</summary>
    public void ShortcutSelected(int element)
    {
        if (element >= 0 && element < referenceElements.Count)
            reference?.CenterOn(referenceElements[element]);
    }

    protected override void OnWakeUp()
    {
        localLayoutElements = [.. localElements.Select(button => button.GetComponent<LayoutElement>()!)];
        helpersContainer = MakeHelpers();
    }

    protected override void OnUpdate()
    {
        if (reference is not { IsActiveAndEnabled: true })
            return;
        reference.GetCenterElement(reference.Scroll is { Horizontal: true } ? Axis.Horizontal : Axis.Vertical, out currentCentered);
        if (currentCentered == lastCentered)
            return;
        var direction = currentCentered?.SiblingIndex < lastCentered.OrNull()?.SiblingIndex ? -1 : 1;
        CenterOn(currentCentered is null ? -1 : referenceElements.IndexOf(currentCentered), direction, instant: false);
        lastCentered = currentCentered;
    }

    RectTransform MakeHelpers()
    {
        var strip = SceneObject.Rect("Handle Helpers", Transform);
        strip.AddComponent<LayoutElement>(element => element.IgnoreLayout = true);
        var own = GetComponent<HorizontalLayoutGroup>();
        strip.AddComponent<HorizontalLayoutGroup>(group =>
        {
            if (own is null)
                return;
            group.Padding = own.Padding;
            group.Spacing = own.Spacing;
            group.ChildForceExpandWidth = own.ChildForceExpandWidth;
            group.ChildForceExpandHeight = own.ChildForceExpandHeight;
            group.ChildAlignment = own.ChildAlignment;
        });
        var rect = strip.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, new Vector2(1, 0));
        (rect.SizeDelta, rect.AnchoredPosition) = (Vector2.Zero, Vector2.Zero);
        handleHelpers = [.. localElements.Select(button =>
            SceneObject.Rect(button.Name, rect).AddComponent<LayoutElement>(element => element.FlexibleWidth = 1))];
        return rect;
    }

    /// <param name="element">-1 for an element without a button: the highlight then closes towards <paramref name="direction"/>.</param>
    void CenterOn(int element, int direction, bool instant)
    {
        centering?.Stop();
        var expanded = element != -1 || lastCentered is null ? element : referenceElements.IndexOf(lastCentered);
        var startWidths = Array.ConvertAll(localLayoutElements, button => button.FlexibleWidth);
        var finalWidths = new float[localLayoutElements.Length];
        for (var i = 0; i < finalWidths.Length; i++)
            handleHelpers[i].FlexibleWidth = finalWidths[i] = i == expanded ? expandedFlexibleWidth : 1;
        LayoutRebuilder.ForceRebuildImmediate(helpersContainer);

        var start = (Min: handle.AnchorMin, Max: handle.AnchorMax);
        var final = element == -1 ? Closed(start, direction) : Over(handleHelpers[element].RectTransform);
        if (instant)
            Show(1);
        else
            centering = StartRoutine(Animate());

        IEnumerator Animate()
        {
            for (var progress = 0f; progress < 1;)
            {
                progress += Time.DeltaTime * centeringSpeed;
                Show(Math.Clamp(centeringAnimationCurve.Evaluate(progress), 0, 1));
                yield return null;
            }

            Show(1);
        }

        void Show(float share)
        {
            for (var i = 0; i < finalWidths.Length; i++)
                localLayoutElements[i].FlexibleWidth = float.Lerp(startWidths[i], finalWidths[i], share);
            handle.AnchorMin = Vector2.Lerp(start.Min, final.Min, share);
            handle.AnchorMax = Vector2.Lerp(start.Max, final.Max, share);
            handle.OffsetMin = handle.OffsetMax = Vector2.Zero;
        }
    }

    static (Vector2 Min, Vector2 Max) Closed((Vector2 Min, Vector2 Max) now, int direction)
    {
        var edge = direction < 1 ? now.Min.X : now.Max.X;
        return (now.Min with { X = edge }, now.Max with { X = edge });
    }

    /// <summary>The helper's part of the bar, as anchors.</summary>
    (Vector2 Min, Vector2 Max) Over(RectTransform helper)
    {
        var bar = RectTransform.GetWidth();
        var (width, left) = (helper.GetWidth(), helper.AnchoredPosition.X - helper.GetWidth() * helper.Pivot.X);
        return (new Vector2(Math.Clamp(left / bar, 0, 1), 0), new Vector2(Math.Clamp((left + width) / bar, 0, 1), 1));
    }
}
