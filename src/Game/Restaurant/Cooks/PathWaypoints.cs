namespace Harbinet.Restaurant;

/// <summary>One step of a path that a figure is told to take.</summary>
public abstract class PathWaypoint
{
    /// <summary>Seconds. Standing or sleeping for less than none ends the path there.</summary>
    public float Duration { get; init; }

    /// <summary>How much of the figure is seen from this step on.</summary>
    public float Alpha { get; init; } = 1;
}

/// <summary>The figure is there at once.</summary>
public sealed class StartWaypoint(Transform waypoint) : PathWaypoint
{
    public Transform Waypoint { get; } = waypoint;
}

public sealed class WalkWaypoint(Transform waypoint) : PathWaypoint
{
    public Transform Waypoint { get; } = waypoint;
}

/// <summary>Walks away from the viewer.</summary>
public sealed class WalkVerticalWaypoint(float amount) : PathWaypoint
{
    public float Amount { get; } = amount;
}

public sealed class IdleWaypoint : PathWaypoint;

public sealed class SleepWaypoint : PathWaypoint;

public sealed class OrientationWaypoint(bool toLeft) : PathWaypoint
{
    public readonly bool toLeft = toLeft;
}
