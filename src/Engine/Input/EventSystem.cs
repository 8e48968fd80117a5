using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// Turns the mouse and the keyboard into events of scene objects: the front-most hit in draw order and the nearest
/// handler above it gets them. Also says which object has the keyboard.
/// </summary>
public static class EventSystem
{
    const int DefaultDragThreshold = 10;

    /// <summary>A pointer that has rested this long before its release was not thrown.</summary>
    const double RestSeconds = 0.06;

    static readonly PointerEvent[] Events = [new(PointerButton.Left), new(PointerButton.Right), new(PointerButton.Middle)];
    static readonly PointerEvent Hover = new();
    static readonly List<SceneObject> Entered = [];
    static bool enabled = true;
    static int seenOrder = -1;
    static double lastMoveAt;
    /// <summary>What was last pressed and released without a drag, whether or not it takes clicks.</summary>
    static readonly LastPress LastClick = new();
    static IPointerShaper? pointedAt;

    static EventSystem()
    {
        World.BeforeUpdates += Process;
        World.Emptied += Reset;
    }

    /// <summary>Any press or release, whatever it hits; raised before the objects hear of it. Not a press that belongs to nobody.</summary>
    public static event Action<PointerEvent>? PointerPressed;
    public static event Action<PointerEvent>? PointerReleased;

    /// <summary>Escape, when nothing selected wanted it: a request to go back.</summary>
    public static event Action? BackPressed { add => KeyboardFocus.BackPressed += value; remove => KeyboardFocus.BackPressed -= value; }

    /// <summary>Off, nothing hears of the pointer or the keyboard. A press or drag under way ends without a click.</summary>
    public static bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            if (!value)
                CancelPointer();
            enabled = value;
        }
    }

    /// <summary>How far, in window pixels, a press has to move to become a drag: a hand slips as far on a dense display.</summary>
    public static int DragThreshold { get; set; } = DefaultDragThreshold;

    /// <summary>The object that has the keyboard.</summary>
    public static SceneObject? Selected => KeyboardFocus.Selected;

    /// <summary>What the pointer should look like where it is.</summary>
    public static PointerShape PointerShape =>
        pointedAt is Component { IsActiveAndEnabled: true } ? pointedAt.PointerShape : PointerShape.Arrow;

    /// <summary>The control under the pointer that waits for a press: its pictures are drawn brighter.</summary>
    internal static Transform? Lit =>
        pointedAt is Selectable { State: not SelectionState.Pressed, PointerShape: PointerShape.Hand } control ? control.Transform : null;

    public static void SetSelected(SceneObject? target) => KeyboardFocus.Select(target);

    /// <summary>The front-most object there, or null. In real pixels from the lower left.</summary>
    public static SceneObject? Raycast(Vector2 screenPoint) => Raycast(screenPoint, out _);

    public static SceneObject? Raycast(Vector2 screenPoint, out Camera? camera)
    {
        var items = FrameRenderer.FrontToBack();
        for (var i = 0; i < items.Count; i++)
        {
            if (!items[i].IsHit(screenPoint))
                continue;
            camera = items[i].Camera;
            return items[i].Component.SceneObject;
        }

        camera = null;
        return null;
    }

    /// <summary>Ends a press or drag under way without a click, and leaves what the pointer was over.</summary>
    public static void CancelPointer()
    {
        foreach (var e in Events)
        {
            e.EligibleForClick = false;
            EndPress(e);
        }

        MoveHover(null);
    }

    /// <summary>Called by whatever reports input, so that somebody listens.</summary>
    internal static void Start() { }

    static void Reset()
    {
        PointerInput.Reset();
        Keyboard.Reset();
        KeyboardFocus.Reset();
        Entered.Clear();
        LastClick.Note(null);
        pointedAt = null;
        Hover.CurrentTarget = null;
        foreach (var e in Events)
            e.CurrentTarget = e.PointerPress = e.PointerDrag = null;
        enabled = true;
        DragThreshold = DefaultDragThreshold;
    }

    static void Process()
    {
        LastPress.NextFrame();
        PointerInput.Process();
        Keyboard.Process();
        // What lies under a resting pointer may have come, gone or moved.
        if (enabled && PointerInput.IsInside && (seenOrder != World.OrderVersion || World.DrawingNeeded))
        {
            seenOrder = World.OrderVersion;
            UpdateHover();
        }
    }

    internal static void PointerMoved()
    {
        if (!enabled)
            return;
        lastMoveAt = Time.RealtimeSinceStartup;
        UpdateHover();
        foreach (var e in Events)
        {
            Locate(e);
            Drag(e);
        }
    }

    internal static void ButtonPressed(PointerButton button)
    {
        if (!enabled)
            return;
        var e = Events[(int)button];
        UpdateHover();
        Locate(e);
        e.CurrentTarget = Hover.CurrentTarget;
        e.Camera = Hover.Camera;
        e.PressPosition = e.Position;
        e.Delta = Vector2.Zero;
        e.IsDragging = false;
        e.Used = false;
        e.PointerPress = Dispatch.FindHandler<IPointerDownHandler>(e.CurrentTarget)
            ?? Dispatch.FindHandler<IPointerClickHandler>(e.CurrentTarget);
        e.PointerDrag = Dispatch.FindHandler<IDragHandler>(e.CurrentTarget);
        e.ClickCount = LastClick.IsRepeatedOn(e.PointerPress) ? e.ClickCount + 1 : 1;
        e.EligibleForClick = !LastClick.Swallows(e.PointerPress, e.Position);
        if (e.EligibleForClick)
            TellOfPress(e);
        else
            e.PointerPress = null;
        // Even a press that belongs to nobody may become a drag, which no one begins by mistake.
        Dispatch.Send<IPotentialDragHandler, PointerEvent>(e.PointerDrag, e, static (handler, e) => handler.OnPotentialDrag(e));
    }

    static void TellOfPress(PointerEvent e)
    {
        Listeners.Tell(PointerPressed, e, "A press");
        // Pressing anywhere else takes the keyboard from the selected object.
        if (KeyboardFocus.Selected is { } selected && Dispatch.FindHandler<ISelectHandler>(e.CurrentTarget) != selected)
            KeyboardFocus.Select(null);
        Dispatch.Send<IPointerDownHandler, PointerEvent>(e.PointerPress, e, static (handler, e) => handler.OnPointerDown(e));
    }

    internal static void ButtonReleased(PointerButton button)
    {
        if (!enabled)
            return;
        var e = Events[(int)button];
        if (Time.RealtimeSinceStartup - lastMoveAt > RestSeconds)
            e.Delta = Vector2.Zero;
        UpdateHover();
        e.CurrentTarget = Hover.CurrentTarget;
        Listeners.Tell(PointerReleased, e, "A release");
        EndPress(e);
    }

    internal static void Scrolled(Vector2 way)
    {
        if (!enabled)
            return;
        Locate(Hover);
        Hover.Scroll = way;
        Dispatch.SendUp<IScrollHandler>(Hover.CurrentTarget, Hover, static (handler, e) => handler.OnScroll(e));
        Hover.Scroll = Vector2.Zero;
    }

    static void Locate(PointerEvent e)
    {
        e.Delta = PointerInput.Position - e.Position;
        e.Position = PointerInput.Position;
    }

    static void Drag(PointerEvent e)
    {
        if (!e.PointerDrag.IsPresent() || e.Delta == Vector2.Zero)
            return;
        if (!e.IsDragging)
        {
            if (Vector2.Distance(e.Position, e.PressPosition) < DragThreshold * Screen.Density)
                return;
            e.IsDragging = true;
            Dispatch.Send<IBeginDragHandler, PointerEvent>(e.PointerDrag, e, static (handler, e) => handler.OnBeginDrag(e));
            if (e.PointerPress != e.PointerDrag)
            {
                // Whoever was pressed lets go: this has become another object's drag.
                Dispatch.Send<IPointerUpHandler, PointerEvent>(e.PointerPress, e, static (handler, e) => handler.OnPointerUp(e));
                e.PointerPress = null;
                e.EligibleForClick = false;
            }
        }

        Dispatch.Send<IDragHandler, PointerEvent>(e.PointerDrag, e, static (handler, e) => handler.OnDrag(e));
    }

    static void EndPress(PointerEvent e)
    {
        if (e.EligibleForClick && !e.IsDragging)
            LastClick.Note(e.PointerPress, e.PressPosition);
        Dispatch.Send<IPointerUpHandler, PointerEvent>(e.PointerPress, e, static (handler, e) => handler.OnPointerUp(e));
        var clickable = Dispatch.FindHandler<IPointerClickHandler>(e.CurrentTarget);
        if (e.EligibleForClick && clickable is not null
            && (clickable == e.PointerPress || clickable == Dispatch.FindHandler<IPointerClickHandler>(e.PointerPress)))
            Dispatch.Send<IPointerClickHandler, PointerEvent>(clickable, e, static (handler, e) => handler.OnPointerClick(e));

        if (e.IsDragging)
            Dispatch.Send<IEndDragHandler, PointerEvent>(e.PointerDrag, e, static (handler, e) => handler.OnEndDrag(e));
        e.EligibleForClick = e.IsDragging = false;
        e.PointerPress = e.PointerDrag = null;
    }

    static void UpdateHover()
    {
        Locate(Hover);
        var camera = default(Camera);
        var hit = PointerInput.IsInside ? Raycast(PointerInput.Position, out camera) : null;
        Hover.Camera = camera;
        MoveHover(hit);
    }

    static void PointAt(IPointerShaper? control)
    {
        if (control != pointedAt)
            World.NeedsDrawing();
        pointedAt = control;
    }

    /// <summary>The objects above the target count as entered too; those that stay so hear nothing.</summary>
    static void MoveHover(SceneObject? target)
    {
        if (Hover.CurrentTarget == target && (target is null || target.IsPresent()))
            return;
        Hover.CurrentTarget = target;
        PointAt(Dispatch.FindHandler<IPointerShaper>(target)?.GetComponent<IPointerShaper>());
        for (var i = Entered.Count - 1; i >= 0; i--)
        {
            var former = Entered[i];
            if (target is not null && former.IsPresent() && target.Transform.IsChildOf(former.Transform))
                continue;
            Entered.RemoveAt(i);
            Dispatch.Send<IPointerExitHandler, PointerEvent>(former, Hover, static (handler, e) => handler.OnPointerExit(e));
        }

        for (var at = target?.Transform; at is not null; at = at.Parent)
        {
            if (Entered.Contains(at.SceneObject))
                continue;
            Entered.Add(at.SceneObject);
            Dispatch.Send<IPointerEnterHandler, PointerEvent>(at.SceneObject, Hover, static (handler, e) => handler.OnPointerEnter(e));
        }
    }
}
