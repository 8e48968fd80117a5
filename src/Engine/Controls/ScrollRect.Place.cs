using System.Numerics;

namespace Harbinet.Engine;

// Where the content stands, also when the window has another shape.
public partial class ScrollRect
{
    /// <summary>What a list holds may find its size only after the window's own parts have.</summary>
    const int FramesToSettle = 3;

    /// <summary>The normalised position at which there last was something to scroll, or that was asked for since.</summary>
    Vector2 place = new(float.NaN);

    Vector2 formerPlace;
    Func<float>? aim;
    (int, int) window;
    int framesToFollow;

    /// <summary>
    /// Brings the content to a normalised position along the axis that scrolls. In a turned window it is asked anew, until the player
    /// or another call moves the content.
    /// </summary>
    public Tween? BringTo(Func<float> position, double seconds = 0)
    {
        var axis = Vertical ? Axis.Vertical : Axis.Horizontal;
        if (seconds <= 0)
        {
            aim = position;
            Follow(axis);
            return null;
        }

        // On the way, too, the window may be new or turned.
        var (from, way) = (GetNormalizedPosition(axis), 0f);
        var underWay = aim = () => from + (position() - from) * way;
        return Tweens.To(() => way, value =>
        {
            way = value;
            if (aim == underWay)
                Follow(axis);
        }, 1, seconds).SetTarget(this);
    }

    /// <summary>Content that wasn't brought anywhere stands as far along as before, even if all of it was seen in between.</summary>
    void FollowWindow()
    {
        if (window != (Screen.Width, Screen.Height))
            (window, formerPlace, framesToFollow) = ((Screen.Width, Screen.Height), place, FramesToSettle);
        if (framesToFollow == 0)
            return;
        framesToFollow--;
        Follow(Axis.Horizontal);
        Follow(Axis.Vertical);
    }

    void Follow(Axis axis)
    {
        if (!IsHiding(axis))
            return;
        if (aim is not null && (axis == Axis.Vertical) == Vertical)
            SetNormalizedPosition(aim(), axis);
        else if (!float.IsNaN(formerPlace[(int)axis]))
            SetNormalizedPosition(formerPlace[(int)axis], axis);
    }

    void Stand(float value, Axis axis)
    {
        (aim, framesToFollow, place[(int)axis]) = (null, 0, value);
        SetNormalizedPosition(value, axis);
    }

    bool IsHiding(Axis axis)
    {
        LayoutRebuilder.RebuildMarked();
        return (axis == Axis.Horizontal ? Horizontal : Vertical) && GetContentBounds().Size[(int)axis] > View.Rect.Size[(int)axis] + 0.001f;
    }
}
