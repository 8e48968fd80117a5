namespace Harbinet.Engine;

public enum SelectionState
{
    Normal,
    Highlighted,
    Pressed,
    Selected,
    Disabled,
}

/// <summary>What a control does by itself to its graphic when its state changes.</summary>
public enum SelectableTransition
{
    None,
    ColorTint,
    SpriteSwap,
}

/// <summary>The graphic's colour in each state.</summary>
public readonly record struct StateColors(Color Normal, Color Highlighted, Color Pressed, Color Selected, Color Disabled)
{
    public static readonly StateColors Default =
        new(Color.White, Color.Hex("F5F5F5"), Color.Hex("C8C8C8"), Color.Hex("F5F5F5"), Color.Hex("C8C8C880"));

    public Color this[SelectionState state] => state switch
    {
        SelectionState.Highlighted => Highlighted,
        SelectionState.Pressed => Pressed,
        SelectionState.Selected => Selected,
        SelectionState.Disabled => Disabled,
        _ => Normal,
    };
}

/// <summary>The image's sprite in each state but the normal one; where there is none, the normal one stays.</summary>
public readonly record struct SpriteState(Sprite? Highlighted, Sprite? Pressed, Sprite? Selected, Sprite? Disabled)
{
    public Sprite? this[SelectionState state] => state switch
    {
        SelectionState.Highlighted => Highlighted,
        SelectionState.Pressed => Pressed,
        SelectionState.Selected => Selected,
        SelectionState.Disabled => Disabled,
        _ => null,
    };
}

/// <summary>
/// The base of everything that is used with the pointer or the keyboard. It knows its state and tells of it; how that
/// looks is up to whoever listens.
/// </summary>
public class Selectable : Component, IPointerEnterHandler, IPointerExitHandler,
    IPointerDownHandler, IPointerUpHandler, ISelectHandler, IDeselectHandler, IPointerShaper
{
    bool interactable = true;
    SelectableTransition transition;
    StateColors colors = StateColors.Default;
    Graphic? targetGraphic;
    Sprite? normalSprite;
    bool isUnderPointer, isPressed, isSelected;

    /// <summary>The new state, and whether it holds at once, without a way there.</summary>
    public event Action<SelectionState, bool>? StateChanged;

    /// <summary>The control's own switch; see <see cref="IsInteractable"/>.</summary>
    public virtual bool Interactable { get => interactable; set => Set(ref interactable, value); }

    /// <summary>Whether it can be used now: its own switch and those of the canvas groups around it.</summary>
    public bool IsInteractable => interactable && IsActiveAndEnabled && CanvasGroup.IsInteractable(Transform);

    public SelectionState State { get; private set; }

    /// <summary>Whether the Tab key stops here.</summary>
    public bool IsTabStop { get; set; }

    /// <summary>A ground that takes clicks, such as the dark beside a popup: it neither lights up nor changes the pointer.</summary>
    public bool IsGround { get; set; }

    public virtual PointerShape PointerShape => IsInteractable && !IsGround ? PointerShape.Hand : PointerShape.Arrow;

    public SelectableTransition Transition
    {
        get => transition;
        set
        {
            transition = value;
            DoStateTransition(State, instant: true);
        }
    }

    public StateColors Colors
    {
        get => colors;
        set
        {
            colors = value;
            DoStateTransition(State, instant: true);
        }
    }

    public SpriteState SpriteState { get; set; }

    /// <summary>What <see cref="Transition"/> changes; without one, the graphic on the same object.</summary>
    public Graphic? TargetGraphic { get => targetGraphic.OrNull() ?? GetComponent<Graphic>(); set => targetGraphic = value; }

    public void Select() => EventSystem.SetSelected(SceneObject);

    /// <summary>Called for every change of state, and when the control appears.</summary>
    protected virtual void DoStateTransition(SelectionState state, bool instant)
    {
        if (transition == SelectableTransition.ColorTint && TargetGraphic is { } graphic)
            graphic.Color = colors[state];
        if (transition != SelectableTransition.SpriteSwap || TargetGraphic is not Image image)
            return;
        if (SpriteState[state] is { } own)
        {
            normalSprite ??= image.Sprite;
            image.Sprite = own;
        }
        else if (normalSprite is not null)
        {
            image.Sprite = normalSprite;
            normalSprite = null;
        }
    }

    protected void UpdateState(bool instant)
    {
        var state = !IsInteractable ? SelectionState.Disabled
            : isPressed ? SelectionState.Pressed
            : isSelected ? SelectionState.Selected
            : isUnderPointer ? SelectionState.Highlighted
            : SelectionState.Normal;
        if (state == State && !instant)
            return;
        State = state;
        // The old state or the new one may be lit.
        World.NeedsDrawing();
        DoStateTransition(state, instant);
        StateChanged?.Invoke(state, instant);
    }

    protected override void OnEnable() => UpdateState(instant: true);

    protected override void OnDisable()
    {
        if (KeyboardFocus.Drop(SceneObject))
            OnDeselect();
        isUnderPointer = isPressed = isSelected = false;
    }

    protected override void OnSettingChanged() => UpdateState(instant: false);

    protected internal override void OnCanvasGroupChanged() => UpdateState(instant: false);

    protected internal override void OnParentChanged() => UpdateState(instant: false);

    public virtual void OnPointerEnter(PointerEvent e) => Set(ref isUnderPointer, true);

    public virtual void OnPointerExit(PointerEvent e) => Set(ref isUnderPointer, false);

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (e.Button == PointerButton.Left)
            Set(ref isPressed, true);
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        if (e.Button == PointerButton.Left)
            Set(ref isPressed, false);
    }

    public virtual void OnSelect() => Set(ref isSelected, true);

    public virtual void OnDeselect() => Set(ref isSelected, false);
}
