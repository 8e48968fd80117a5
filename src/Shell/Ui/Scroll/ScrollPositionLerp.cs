using Harbinet.Foundation;

namespace com.Harbinet.Layout;

/// <summary>
/// Tells its listeners how near this element is to the middle of its scroll view: 1 in the middle, 0 at an edge and
/// beyond.
/// </summary>
public sealed class ScrollPositionLerp : Component
{
    /// <summary>The nearest scroll view above when it is left out.</summary>
    public ScrollRect? scroll;

    public AnimationCurve curve = AnimationCurve.Linear((0, 0), (1, 1));
    public ScrollPositionLerpListener?[] listeners = [];

    /// <summary>Negative before anything was told.</summary>
    float lastValue = -1;

    public void UpdateLerp()
    {
        scroll = scroll.OrNull() ?? GetComponentInParent<ScrollRect>();
        if (scroll?.Viewport is not { } viewport)
            return;
        var value = Measure(scroll, viewport);
        if (lastValue >= 0 && value.IsCloseTo(lastValue))
            return;
        lastValue = value;
        SetLerp(curve.Evaluate(value));
    }

    /// <summary>Tells a value as it is.</summary>
    public void SetLerp(float value)
    {
        foreach (var listener in listeners)
            if (listener.IsPresent())
                listener.SetLerp(value);
    }

    public void Set0() => SetLerp(0);

    public void Set1() => SetLerp(1);

    /// <summary>Takes all listeners on this object and below it.</summary>
    public void FillListeners()
    {
        listeners = GetComponentsInChildren<ScrollPositionLerpListener>(includeInactive: true);
        lastValue = -1;
    }

    protected override void OnEnable() => UpdateLerp();

    protected override void OnUpdate() => UpdateLerp();

    protected override void OnDisable()
    {
        lastValue = -1;
        foreach (var listener in listeners)
            if (listener.IsPresent())
                listener.SetOnDisable();
    }

    float Measure(ScrollRect scroll, RectTransform viewport)
    {
        if (!scroll.Enabled)
            return 1;
        // In the viewport's own units, whatever the canvas is scaled by.
        var world = Transform.Position;
        var place = viewport.InverseTransformPoint(new Vector2(world.X, world.Y));
        var (across, up) = (Nearness(Axis.Horizontal), Nearness(Axis.Vertical));
        return (scroll.Horizontal, scroll.Vertical) switch
        {
            (true, true) => (across + up) / 2,
            (true, false) => across,
            (false, true) => up,
            _ => 0,
        };

        float Nearness(Axis axis)
        {
            var half = viewport.Size[(int)axis] / 2;
            return half <= 0 ? 0 : Math.Clamp(1 - MathF.Abs(place[(int)axis] - viewport.Rect.Center[(int)axis]) / half, 0, 1);
        }
    }
}

/// <summary>Moves one property between two values as its element nears the middle of the scroll view.</summary>
public abstract class ScrollPositionLerpListener : Component
{
    /// <summary>The value that holds while the driver is disabled; a negative one leaves the property as it is.</summary>
    public float onDisable;

    /// <param name="position">Anything outside 0 to 1 counts as the nearer end.</param>
    public abstract void SetLerp(float position);

    public void SetOnDisable()
    {
        if (onDisable >= 0)
            SetLerp(onDisable);
    }

    private protected static Vector2 Between(Vector2 start, Vector2 end, float position) =>
        Vector2.Lerp(start, end, Math.Clamp(position, 0, 1));

    private protected static Vector3 Between(Vector3 start, Vector3 end, float position) =>
        Vector3.Lerp(start, end, Math.Clamp(position, 0, 1));
}
