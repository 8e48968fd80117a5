using System.Numerics;

namespace Harbinet.Engine;

public enum MovementType
{
    /// <summary>Goes anywhere.</summary>
    Unrestricted,
    /// <summary>Can be pulled past its edges and springs back.</summary>
    Elastic,
    /// <summary>Stops at its edges.</summary>
    Clamped,
}

/// <summary>Moves its content behind a window: dragged, thrown, by wheel, by scrollbars or from code.</summary>
public partial class ScrollRect : Component, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    /// <summary>Units per second below which a glide has ended.</summary>
    const float Standstill = 1;

    /// <summary>How fast the wheel's way is caught up with.</summary>
    const float WheelPace = 18;

    RectTransform? content;
    RectTransform? viewport;
    Scrollbar? horizontalScrollbar, verticalScrollbar;
    Vector2 velocity, wheelWay, dragStart, contentStart, lastPosition;
    Rect lastContent, lastView;
    bool isDragging;

    /// <summary>The normalised position, whenever the content has moved.</summary>
    public SceneEvent<Vector2> OnValueChanged { get; set; } = new();

    public RectTransform? Content { get => content.OrNull(); set => content = value; }

    /// <summary>The window; without one, the own rectangle.</summary>
    public RectTransform? Viewport { get => viewport.OrNull(); set => viewport = value; }

    public bool Horizontal { get; set; } = true;

    public bool Vertical { get; set; } = true;

    public MovementType MovementType { get; set; } = MovementType.Elastic;

    /// <summary>About how many seconds springing back takes.</summary>
    public float Elasticity { get; set; } = 0.1f;

    public bool Inertia { get; set; } = true;

    /// <summary>The share of the speed that is left after a second.</summary>
    public float DecelerationRate { get; set; } = 0.135f;

    /// <summary>Content units for each window pixel of the wheel's way.</summary>
    public float ScrollSensitivity { get; set; } = 1;

    /// <summary>Units per second.</summary>
    public Vector2 Velocity { get => velocity; set => velocity = value; }

    public bool IsDragging => isDragging;

    public Scrollbar? HorizontalScrollbar
    {
        get => horizontalScrollbar.OrNull();
        set => Connect(ref horizontalScrollbar, value, OnHorizontalScrollbar);
    }

    public Scrollbar? VerticalScrollbar
    {
        get => verticalScrollbar.OrNull();
        set => Connect(ref verticalScrollbar, value, OnVerticalScrollbar);
    }

    /// <summary>Whether a scrollbar goes while everything is seen.</summary>
    public bool HideUnneededScrollbars { get; set; } = true;

    /// <summary>(0, 0) shows the lower left corner of the content, (1, 1) the upper right one. Setting it ends every glide.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalNormalizedPosition, VerticalNormalizedPosition);
        set
        {
            HorizontalNormalizedPosition = value.X;
            VerticalNormalizedPosition = value.Y;
        }
    }

    /// <summary>0 at the left; setting it ends the glide along this axis.</summary>
    public float HorizontalNormalizedPosition { get => GetNormalizedPosition(Axis.Horizontal); set => Stand(value, Axis.Horizontal); }

    /// <summary>1 at the top; setting it ends the glide along this axis.</summary>
    public float VerticalNormalizedPosition { get => GetNormalizedPosition(Axis.Vertical); set => Stand(value, Axis.Vertical); }

    /// <summary>A movement that gives way to the player's own.</summary>
    internal Tween? Ride { private get; set; }

    protected RectTransform View => Viewport ?? RectTransform;

    public void StopMovement()
    {
        velocity = wheelWay = Vector2.Zero;
        framesToFollow = 0;
    }

    /// <summary>Every movement goes through here; an axis that doesn't scroll stays as it is.</summary>
    protected virtual void SetContentAnchoredPosition(Vector2 position)
    {
        if (Content is not { } moved)
            return;
        if (!Horizontal)
            position.X = moved.AnchoredPosition.X;
        if (!Vertical)
            position.Y = moved.AnchoredPosition.Y;
        moved.AnchoredPosition = position;
    }

    public virtual void OnPotentialDrag(PointerEvent e)
    {
        if (e.Button == PointerButton.Left)
            StopMovement();
    }

    public virtual void OnBeginDrag(PointerEvent e)
    {
        if (e.Button != PointerButton.Left || !IsActiveAndEnabled || Content is not { } moved)
            return;
        StopMovement();
        Ride?.Kill();
        aim = null;
        dragStart = e.LocalPosition(View);
        contentStart = moved.AnchoredPosition;
        isDragging = true;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (!isDragging || e.Button != PointerButton.Left || Content is not { } moved)
            return;
        var position = contentStart + e.LocalPosition(View) - dragStart;
        var over = GetOvershoot(position - moved.AnchoredPosition);
        position += over;
        if (MovementType == MovementType.Elastic)
            position -= new Vector2(Stretch(over.X, View.Width), Stretch(over.Y, View.Height));
        SetContentAnchoredPosition(position);
    }

    public virtual void OnEndDrag(PointerEvent e)
    {
        if (e.Button == PointerButton.Left)
            isDragging = false;
    }

    public virtual void OnScroll(PointerEvent e)
    {
        if (Content is null)
            return;
        // Positive y shows what lies above, so the content goes down. A list that only scrolls sideways takes both.
        var way = new Vector2(-e.Scroll.X, -e.Scroll.Y) * ScrollSensitivity;
        if (Horizontal && !Vertical && way.X == 0)
            way = new Vector2(-way.Y, 0);
        Ride?.Kill();
        (velocity, aim, framesToFollow) = (Vector2.Zero, null, 0);
        wheelWay += new Vector2(Horizontal ? way.X : 0, Vertical ? way.Y : 0);
    }

    protected internal override void OnLateUpdate()
    {
        if (Content is not { } moved)
            return;
        FollowWindow();
        var time = Time.UnscaledDeltaTime;
        var position = moved.AnchoredPosition;
        if (!isDragging)
            Glide(moved, time);
        else if (Inertia && time > 0)
            velocity = Vector2.Lerp(velocity, (position - lastPosition) / time, Math.Min(1, time * 10));
        lastPosition = moved.AnchoredPosition;
        TellChanges();
    }

    protected override void OnEnable() => LayoutRebuilder.MarkForRebuild(RectTransform);

    protected override void OnDisable()
    {
        isDragging = false;
        StopMovement();
    }

    void Glide(RectTransform moved, float time)
    {
        var over = GetOvershoot(Vector2.Zero);
        if (over == Vector2.Zero && velocity == Vector2.Zero && wheelWay == Vector2.Zero)
            return;

        var position = moved.AnchoredPosition;
        for (var axis = 0; axis < 2; axis++)
        {
            if (wheelWay[axis] != 0)
            {
                var step = MathF.Abs(wheelWay[axis]) < 0.5f ? wheelWay[axis] : wheelWay[axis] * (1 - MathF.Exp(-WheelPace * time));
                wheelWay[axis] -= step;
                position[axis] += step;
            }
            else if (MovementType == MovementType.Elastic && over[axis] != 0)
            {
                position[axis] = Spring(position[axis], position[axis] + over[axis], ref velocity, axis, time);
            }
            else if (Inertia)
            {
                velocity[axis] *= MathF.Pow(DecelerationRate, time);
                if (MathF.Abs(velocity[axis]) < Standstill)
                    velocity[axis] = 0;
                position[axis] += velocity[axis] * time;
            }
            else
            {
                velocity[axis] = 0;
            }
        }

        // The wheel never pulls past an edge, nor does anything else in a clamped view.
        if (MovementType == MovementType.Clamped
            || (MovementType == MovementType.Elastic && over == Vector2.Zero && velocity == Vector2.Zero))
        {
            var back = GetOvershoot(position - moved.AnchoredPosition);
            position += back;
            for (var axis = 0; axis < 2; axis++)
                if (back[axis] != 0)
                    velocity[axis] = wheelWay[axis] = 0;
        }

        SetContentAnchoredPosition(position);
    }

    /// <summary>A spring that comes to rest without swinging.</summary>
    float Spring(float from, float to, ref Vector2 speed, int axis, float time)
    {
        var pace = 2 / MathF.Max(0.0001f, Elasticity);
        var away = from - to;
        var push = (speed[axis] + pace * away) * time;
        var left = MathF.Exp(-pace * time);
        speed[axis] = (speed[axis] - pace * push) * left;
        var rest = (away + push) * left;
        if (MathF.Abs(rest) >= 0.1f || MathF.Abs(speed[axis]) >= Standstill)
            return to + rest;
        speed[axis] = 0;
        return to;
    }

    /// <summary>The way back to the nearest allowed place if the content moved by <paramref name="delta"/>.</summary>
    Vector2 GetOvershoot(Vector2 delta)
    {
        if (MovementType == MovementType.Unrestricted || Content is null)
            return Vector2.Zero;
        var view = View.Rect;
        var bounds = GetContentBounds();
        var way = Vector2.Zero;
        for (var axis = 0; axis < 2; axis++)
        {
            if (axis == 0 ? !Horizontal : !Vertical)
                continue;
            var min = bounds.Min[axis] + delta[axis];
            var max = bounds.Max[axis] + delta[axis];
            // Content that is smaller than the window rests at its pivot's side.
            var missing = view.Size[axis] - bounds.Size[axis];
            if (missing > 0)
            {
                var pivot = Content.Pivot[axis];
                min -= missing * pivot;
                max += missing * (1 - pivot);
            }

            if (view.Max[axis] - max > 0.001f)
                way[axis] = view.Max[axis] - max;
            else if (view.Min[axis] - min < -0.001f)
                way[axis] = view.Min[axis] - min;
        }

        return way;
    }

    /// <summary>The content's rectangle in the window's units.</summary>
    protected Rect GetContentBounds()
    {
        if (Content is not { } moved || !Matrix3x2.Invert(View.LocalToWorld, out var toView))
            return default;
        Span<Vector2> corners = stackalloc Vector2[4];
        moved.GetWorldCorners(corners);
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in corners)
        {
            var local = Vector2.Transform(corner, toView);
            min = Vector2.Min(min, local);
            max = Vector2.Max(max, local);
        }

        return Rect.FromMinMax(min, max);
    }

    float GetNormalizedPosition(Axis axis)
    {
        LayoutRebuilder.RebuildMarked();
        var view = View.Rect;
        var bounds = GetContentBounds();
        var hidden = bounds.Size[(int)axis] - view.Size[(int)axis];
        var before = view.Min[(int)axis] - bounds.Min[(int)axis];
        // Without anything to scroll, either end is as true as the other.
        return hidden > 0.001f ? before / hidden : before > 0 ? 1 : 0;
    }

    protected virtual void SetNormalizedPosition(float value, Axis axis)
    {
        velocity[(int)axis] = wheelWay[(int)axis] = 0;
        if (Content is not { } moved)
            return;
        LayoutRebuilder.RebuildMarked();
        var view = View.Rect;
        var bounds = GetContentBounds();
        var hidden = bounds.Size[(int)axis] - view.Size[(int)axis];
        var way = view.Min[(int)axis] - value * hidden - bounds.Min[(int)axis];
        if (MathF.Abs(way) < 0.001f)
            return;
        var position = moved.AnchoredPosition;
        position[(int)axis] += way;
        moved.AnchoredPosition = position;
    }

    void TellChanges()
    {
        var bounds = GetContentBounds();
        var view = View.Rect;
        if (bounds == lastContent && view == lastView)
            return;
        (lastContent, lastView) = (bounds, view);
        place = new(IsHiding(Axis.Horizontal) ? HorizontalNormalizedPosition : place.X,
            IsHiding(Axis.Vertical) ? VerticalNormalizedPosition : place.Y);
        UpdateScrollbar(HorizontalScrollbar, Axis.Horizontal);
        UpdateScrollbar(VerticalScrollbar, Axis.Vertical);
        OnValueChanged.Invoke(NormalizedPosition);
    }

    void UpdateScrollbar(Scrollbar? bar, Axis axis)
    {
        if (bar is null)
            return;
        var length = lastContent.Size[(int)axis];
        bar.Size =
            length > 0 ? Math.Clamp((lastView.Size[(int)axis] - MathF.Abs(GetOvershoot(Vector2.Zero)[(int)axis])) / length, 0, 1) : 1;
        bar.SetValueWithoutNotify(GetNormalizedPosition(axis));
        bar.SceneObject.SetActive(!HideUnneededScrollbars || length > lastView.Size[(int)axis] + 0.5f);
    }

    void OnHorizontalScrollbar(float value) => Stand(value, Axis.Horizontal);

    void OnVerticalScrollbar(float value) => Stand(value, Axis.Vertical);

    static void Connect(ref Scrollbar? field, Scrollbar? value, Action<float> listener)
    {
        field.OrNull()?.OnValueChanged.RemoveListener(listener);
        field = value;
        value?.OnValueChanged.AddListener(listener);
    }

    /// <summary>The further something is pulled past its edge, the less it follows.</summary>
    static float Stretch(float over, float length) => over == 0 || length <= 0
        ? 0
        : (1 - 1 / (MathF.Abs(over) * 0.55f / length + 1)) * length * MathF.Sign(over);
}
