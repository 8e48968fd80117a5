using System.Collections;

namespace Harbinet.FoundationEngine;

// Which element is in the middle, and how another one gets there.
public partial class SnapScroll
{
    WheelSteps wheel;

    Axis ScrollAxis => Scroll is { Horizontal: true } ? Axis.Horizontal : Axis.Vertical;

    /// <summary>The list goes on towards smaller positions: it begins at the top, and positions count from below.</summary>
    bool IsTopDown => ScrollAxis == Axis.Vertical && ElementAt(GetFirstActiveElement()) is { } first
        && first.Transform.Position.Y > ScrollElements.FindLast(IsActive)!.Transform.Position.Y;

    /// <summary>Along the scroll's own axis.</summary>
    float NormalizedPosition
    {
        get => PositionOn(ScrollAxis);
        set
        {
            if (Scroll is { Horizontal: true } across)
                across.HorizontalNormalizedPosition = value;
            else if (Scroll is { Vertical: true } upright)
                upright.VerticalNormalizedPosition = value;
        }
    }

    /// <summary>The first element that is switched on; -1 when there is none.</summary>
    public int GetFirstActiveElement() => ScrollElements.FindIndex(IsActive);

    /// <summary>As a share of the way that the content can go.</summary>
    public float GetElementDistanceFromCenter(Axis axis, int element) => MathF.Abs(TargetOf(element) - PositionOn(axis));

    /// <summary>The element nearest to the middle; -1 when there is none.</summary>
    public int GetCenterElement(Axis axis) => GetCenterElement(axis, out float _);

    public int GetCenterElement(Axis axis, out float distance)
    {
        var nearest = -1;
        distance = float.MaxValue;
        for (var i = 0; i < ScrollElements.Count; i++)
        {
            if (!IsActive(ScrollElements[i]))
                continue;
            var own = GetElementDistanceFromCenter(axis, i);
            if (own >= distance)
                continue;
            (nearest, distance) = (i, own);
        }

        return nearest;
    }

    public void GetCenterElement(Axis axis, out RectTransform? element) => element = ElementAt(GetCenterElement(axis))?.RectTransform;

    public void OnBeginDrag(PointerEvent e)
    {
        StopMoving();
        centeredOnBeginDrag = GetCenterElement(ScrollAxis);
        if (ElementAt(lastCenteredElement) is not { } element)
            return;
        ElementUncentered.Invoke(lastCenteredElement, element.RectTransform);
        lastCenteredElement = -1;
    }

    public void OnEndDrag(PointerEvent e)
    {
        var flick = e.Delta[(int)ScrollAxis];
        var center = GetCenterElement(ScrollAxis);
        if (flick == 0 || float.IsNaN(flick) || center == -1 || center != centeredOnBeginDrag)
            CenterOnClosest();
        else
            StepFrom(center, (flick < 0) != IsTopDown ? 1 : -1);
    }

    /// <summary>Each notch of the wheel goes on by one element.</summary>
    public void OnScroll(PointerEvent e)
    {
        var steps = wheel.Take(e, ScrollAxis);
        var from = lastCenteredElement >= 0 ? lastCenteredElement : GetCenterElement(ScrollAxis);
        if (steps != 0 && from >= 0)
            StepFrom(from, (steps > 0) != IsTopDown ? 1 : -1);
        else
            CenterOnClosest();
    }

    /// <summary>Lets the scroll come to rest and centres what is nearest then.</summary>
    public void CenterOnClosest()
    {
        waitingInertia?.Stop();
        waitingInertia = StartRoutine(WaitInertia());
    }

    /// <param name="transform">A child of the content; its place among its siblings is the element's index.</param>
    public void CenterOn(RectTransform transform, bool instant = false) => CenterOn(transform.SiblingIndex, instant);

    public void CenterOn(int element, bool instant = false)
    {
        if (!IsReady)
            return;
        StopMoving();
        everCentered = true;
        if (ElementAt(element) is { } asked && !IsActive(asked))
            element =
                ElementAt(lastActiveElementSelected) is { } last && IsActive(last) ? lastActiveElementSelected : GetFirstActiveElement();

        if (ElementAt(lastCenteredElement) is { } former)
            ElementUncentered.Invoke(lastCenteredElement, former.RectTransform);
        lastActiveElementSelected = lastCenteredElement = element;
        if (instant)
        {
            NormalizedPosition = TargetOf(element);
            TellCentered();
        }
        else
        {
            centering = StartRoutine(MoveTo(TargetOf(element)));
        }
    }

    /// <summary>To the neighbour, past one that is switched off. At the ends the nearest element has to do.</summary>
    void StepFrom(int center, int step)
    {
        if (ElementAt(center + step) is not { } next)
            CenterOnClosest();
        else if (IsActive(next))
            CenterOn(center + step);
        else if (ElementAt(center + 2 * step) is not null)
            CenterOn(center + 2 * step);
    }

    /// <summary>The normalised position at which the element stands in the middle; switched-off elements take no room.</summary>
    float TargetOf(int element)
    {
        var (active, before) = (0, element);
        for (var i = 0; i < ScrollElements.Count; i++)
        {
            if (IsActive(ScrollElements[i]))
                active++;
            else if (i < element)
                before--;
        }

        var share = active == 1 ? 0.5f : (float)before / (active - 1);
        return IsTopDown ? 1 - share : share;
    }

    float PositionOn(Axis axis) => Scroll is not { } scroll ? 0
        : axis == Axis.Horizontal ? scroll.HorizontalNormalizedPosition : scroll.VerticalNormalizedPosition;

    void StopMoving()
    {
        waitingInertia?.Stop();
        centering?.Stop();
        waitingInertia = centering = null;
    }

    void TellCentered()
    {
        if (ElementAt(lastCenteredElement) is { } element)
            ElementCentered.Invoke(lastCenteredElement, element.RectTransform);
    }

    IEnumerator WaitInertia()
    {
        if (Scroll is not { } scroll)
            yield break;
        if (waitInertia > 0)
        {
            Vector2 last;
            do
            {
                last = scroll.NormalizedPosition;
                yield return null;
            }
            while (Vector2.Distance(last, scroll.NormalizedPosition) > waitInertia);
        }

        if (!scroll.Horizontal && !scroll.Vertical)
            yield break;
        var across = GetCenterElement(Axis.Horizontal, out float acrossDistance);
        var upright = GetCenterElement(Axis.Vertical, out float uprightDistance);
        var element = scroll.Horizontal && (!scroll.Vertical || acrossDistance < uprightDistance) ? across : upright;
        waitingInertia = null;
        if (element != -1)
            CenterOn(element);
    }

    IEnumerator MoveTo(float target)
    {
        var start = NormalizedPosition;
        for (var progress = 0f; progress < 1;)
        {
            progress += Time.DeltaTime * centeringSpeed;
            NormalizedPosition = start + (target - start) * Math.Clamp(centeringAnimationCurve.Evaluate(progress), 0, 1);
            yield return null;
        }

        TellCentered();
    }
}
