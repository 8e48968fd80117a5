namespace Harbinet.Engine;

/// <summary>Where the value grows to.</summary>
public enum TrackDirection
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,
}

/// <summary>A handle that is dragged along the rectangle around it: what sliders and scrollbars share.</summary>
public abstract class TrackControl : Selectable, IPotentialDragHandler, IDragHandler
{
    TrackDirection direction;
    RectTransform? handleRect;
    float grip;

    public TrackDirection Direction
    {
        get => direction;
        set
        {
            direction = value;
            UpdateVisuals();
        }
    }

    /// <summary>Moves within its parent, which is the track.</summary>
    public RectTransform? HandleRect
    {
        get => handleRect;
        set
        {
            handleRect = value;
            UpdateVisuals();
        }
    }

    protected Axis TrackAxis => direction is TrackDirection.LeftToRight or TrackDirection.RightToLeft ? Axis.Horizontal : Axis.Vertical;

    bool IsReversed => direction is TrackDirection.RightToLeft or TrackDirection.TopToBottom;

    RectTransform Track => handleRect.OrNull()?.Parent as RectTransform ?? RectTransform;

    /// <summary>The share of the track that the handle covers; 0 for a handle that is centred on its value.</summary>
    protected virtual float HandleShare => 0;

    /// <summary>The pointer asks for a value from 0 to 1.</summary>
    protected abstract void SetShare(float share);

    protected abstract void UpdateVisuals();

    /// <summary>Stretches a rectangle over a part of its parent, both ends from 0 to 1 in the track's direction.</summary>
    protected void Cover(RectTransform? rect, float from, float to)
    {
        if (!rect.IsPresent())
            return;
        var axis = (int)TrackAxis;
        var (min, max) = (rect.AnchorMin, rect.AnchorMax);
        (min[axis], max[axis]) = IsReversed ? (1 - to, 1 - from) : (from, to);
        rect.AnchorMin = min;
        rect.AnchorMax = max;
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (!CanDrag(e))
            return;
        // Held by the handle, it stays where it was held; a press beside it brings it there.
        grip = 0;
        if (handleRect.IsPresent() && handleRect.ContainsWorldPoint(e.WorldPosition))
            grip = e.LocalPosition(handleRect)[(int)TrackAxis] - handleRect.Rect.Center[(int)TrackAxis];
        else
            Follow(e);
    }

    public virtual void OnPotentialDrag(PointerEvent e) { }

    public virtual void OnDrag(PointerEvent e)
    {
        if (CanDrag(e))
            Follow(e);
    }

    bool CanDrag(PointerEvent e) => e.Button == PointerButton.Left && IsInteractable;

    void Follow(PointerEvent e)
    {
        var axis = (int)TrackAxis;
        var track = Track.Rect;
        var length = track.Size[axis] * (1 - HandleShare);
        if (length <= 0)
            return;
        var along = (e.LocalPosition(Track)[axis] - grip - track.Min[axis] - track.Size[axis] * HandleShare / 2) / length;
        SetShare(Math.Clamp(IsReversed ? 1 - along : along, 0, 1));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateVisuals();
    }
}
