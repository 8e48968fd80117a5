namespace Harbinet.Engine;

public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    public SceneEvent OnClick { get; set; } = new();

    /// <summary>Enter presses it while nothing has the keyboard and nothing lies over it.</summary>
    public bool IsMainAction { get; set; }

    /// <summary>Each press undoes the last or leads a step further, so a double click counts once.</summary>
    public bool IsSwitch { get; set; }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left && !(IsSwitch && e.IsSecondHalf))
            Press();
    }

    public virtual void OnSubmit() => Press();

    void Press()
    {
        if (IsInteractable)
            OnClick.Invoke();
    }
}
