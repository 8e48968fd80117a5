namespace Harbinet.Ui;

/// <summary>Turns the wheel's way into whole steps of a list that rests on its elements only.</summary>
public struct WheelSteps
{
    float way;

    /// <summary>Positive steps go to the right or upwards.</summary>
    public int Take(PointerEvent e, Axis axis)
    {
        // A plain wheel turns up and down only: downwards then means onwards.
        var moved = axis == Axis.Vertical ? e.Scroll.Y : e.Scroll.X != 0 ? e.Scroll.X : -e.Scroll.Y;
        if (moved * way < 0)
            way = 0;
        way += moved;
        var steps = (int)(way / PointerInput.PixelsPerNotch);
        way -= steps * PointerInput.PixelsPerNotch;
        return steps;
    }
}
