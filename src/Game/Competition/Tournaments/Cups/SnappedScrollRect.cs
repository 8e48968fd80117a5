using System.Collections;

namespace Zivazo;

/// <summary>
/// A horizontal scroll view over a grid of equal cells that always comes to rest with one of them at the content's
/// origin. It is a plain scroll view until <see cref="Refresh"/> has measured the cells.
/// </summary>
public class SnappedScrollRect : ScrollRect, IPointerExitHandler
{
    /// <summary>Wide screens are crossed faster by the same gesture.</summary>
    const float LandscapeThreshold = 1.75f;

    const float ShortestSnap = 0.1f;
    const float LongestSnap = 10;
    const float WheelSeconds = 0.2f;

    /// <summary>Tween seconds for half a cell of the throw.</summary>
    public float m_snapDurationPerElement;

    /// <summary>The first that applies counts.</summary>
    public SnappThreshold[] m_snappThresholds = [new SnappThreshold { threshold = 100, elementsToSnap = 0.5f }];

    public GridLayoutGroup? m_Grid;

    /// <summary>At every snap: 0, -1, -2 for the first, second and third cell.</summary>
    public Action<float>? onEndDrag;

    /// <summary>Gets the cell that has come to the front.</summary>
    public Action<Transform>? onSnapCompleted;

    int elementsCont;
    float elementWidth;
    bool m_animating, m_animationInterrupted, started;
    WheelSteps wheel;

    public GridLayoutGroup? grid => m_Grid;

    public SnappThreshold[] snapThresholds => m_snappThresholds;

    float FarEnd => -elementWidth * Math.Max(0, elementsCont);

    /// <summary>The cell at the content's origin; null without cells.</summary>
    protected Transform? FrontCell
    {
        get
        {
            if (Content is not { } content || elementWidth <= 0)
                return null;
            var index = Math.Abs(SnapMath.StepsIn(content.AnchoredPosition.X, elementWidth));
            return index < content.ChildCount ? content.GetChild(index) : null;
        }
    }

    /// <summary>Measures the cells, then snaps.</summary>
    public void Refresh(bool toFirst, bool instant)
    {
        elementsCont = (Content?.ChildCount ?? 0) - 1;
        elementWidth = m_Grid.IsPresent() ? m_Grid.CellSize.X + m_Grid.Spacing.X : 0;
        // In a wider view the last cells rest where a scroll view pulls its content back.
        if (m_Grid.IsPresent() && View.Width > m_Grid.CellSize.X)
            MovementType = MovementType.Unrestricted;
        Snap(toFirst, instant);
    }

    /// <summary>Goes to the cell at which a throw at the present speed ends, or to the first.</summary>
    public void Snap(bool toFirst, bool instant)
    {
        if (Content is not { } content || elementWidth <= 0)
            return;
        var impulse = AddForceImpulse();
        var end = toFirst ? 0 : Math.Clamp(RoundOff(impulse + content.AnchoredPosition.X), FarEnd, 0);
        onEndDrag?.Invoke(end / elementWidth);
        var seconds = MathF.Abs(impulse) * m_snapDurationPerElement / (elementWidth * 0.5f);
        RideTo(end, instant ? 0 : Math.Clamp(seconds, toFirst ? 0 : ShortestSnap, LongestSnap), OnSnapCompleted);
    }

    public void AutoScrollTo(int index, float duration)
    {
        if (SceneObject.ActiveInHierarchy)
            StartRoutine(ScrollTo(index, duration, OnSnapCompleted));
    }

    /// <summary>Goes to the cell at once, and tells nobody.</summary>
    public void SnapInstant(int index)
    {
        if (SceneObject.ActiveInHierarchy)
            StartRoutine(ScrollTo(index, 0, null));
    }

    /// <summary>The whole number of cells nearest to a length, as a length.</summary>
    public float RoundOff(float value) => SnapMath.StepsIn(value, elementWidth) * elementWidth;

    /// <summary>How far the present speed would carry the content on, within its ends.</summary>
    public float AddForceImpulse()
    {
        if (Content is not { } content || elementWidth <= 0)
            return 0;
        var speed = Velocity.X;
        var factor = OrientationManager.CurrentOrientation == DisplayOrientation.Portrait ? 1 : LandscapeThreshold;
        if (Array.Find(m_snappThresholds, entry => MathF.Abs(speed) > entry.threshold * factor) is not { } found)
            return 0;
        var x = content.AnchoredPosition.X;
        var room = MathF.Abs(speed < 0 ? elementsCont - MathF.Abs(x) / elementWidth : x / elementWidth);
        return Math.Clamp(found.elementsToSnap, 0, room) * elementWidth * (speed > 0 ? 1 : -1);
    }

    public virtual void OnSnapCompleted()
    {
        if (FrontCell is not { } cell)
            return;
        onSnapCompleted?.Invoke(cell);
        if (GetComponentInParent<CanvasScaler>() is not { Enabled: true } scaler)
            return;
        // Makes the canvas scale itself anew.
        scaler.Enabled = false;
        scaler.Enabled = true;
    }

    public override void OnPotentialDrag(PointerEvent e)
    {
        base.OnPotentialDrag(e);
        if (!m_animating || Content is not { } content)
            return;
        Tweens.Kill(content);
        (m_animating, m_animationInterrupted) = (false, true);
    }

    public override void OnEndDrag(PointerEvent e)
    {
        base.OnEndDrag(e);
        Snap(toFirst: false, instant: false);
    }

    public void OnPointerExit(PointerEvent e) => ResumeSnap();

    public override void OnScroll(PointerEvent e)
    {
        if (elementWidth <= 0)
        {
            base.OnScroll(e);
            return;
        }

        var steps = wheel.Take(e, Axis.Horizontal);
        if (steps == 0 || Content is not { } content)
            return;
        var cell = -SnapMath.StepsIn(content.AnchoredPosition.X, elementWidth) + Math.Sign(steps);
        AutoScrollTo(Math.Clamp(cell, 0, Math.Max(0, elementsCont)), WheelSeconds);
    }

    protected override void OnStart() => started = true;

    protected override void OnEnable()
    {
        base.OnEnable();
        EventSystem.PointerReleased += OnPointerReleased;
    }

    protected override void OnDisable()
    {
        EventSystem.PointerReleased -= OnPointerReleased;
        base.OnDisable();
    }

    protected override void OnLateUpdate()
    {
        if (!m_animating)
            base.OnLateUpdate();
    }

    /// <summary>A mouse stays over the list when its button is let go, unlike a finger.</summary>
    void OnPointerReleased(PointerEvent e)
    {
        if (!IsDragging)
            ResumeSnap();
    }

    void ResumeSnap()
    {
        if (m_animationInterrupted)
            Snap(toFirst: false, instant: false);
    }

    IEnumerator ScrollTo(int index, float seconds, Action? completed)
    {
        yield return new WaitUntil(() => started);
        RideTo(-elementWidth * index, seconds, completed);
    }

    /// <summary>Until the content has arrived, the scroll view leaves it alone; a press stops it.</summary>
    void RideTo(float x, float seconds, Action? arrived)
    {
        if (Content is not { } content)
            return;
        Tweens.Kill(content);
        StopMovement();
        (m_animating, m_animationInterrupted) = (true, false);
        var ride = content.TweenAnchorPositionX(x, seconds)
            .OnKill(() => m_animating = false)
            .OnComplete(() =>
            {
                m_animating = false;
                arrived?.Invoke();
            });
        if (seconds <= 0)
            ride.Complete();
    }
}
