namespace Harbinet.Engine;

public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    public SceneEvent OnClick { get; set; } = new();

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left)
            Press();
    }

    public virtual void OnSubmit() => Press();

    void Press()
    {
        if (IsInteractable)
            OnClick.Invoke();
    }
}
