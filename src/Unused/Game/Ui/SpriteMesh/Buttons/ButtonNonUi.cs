/// <summary>Leads the animator on its object through the states of a button. Without an animator it only clicks.</summary>
public class ButtonNonUi : BaseButtonNonUi, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler
{
    const string Highlighted = "Highlighted";
    const string Idle = "Idle";
    const string Pressed = "Pressed";
    const string Disabled = "Disabled";

    Animator? m_animator;

    public Animator? Animator => m_animator.OrNull() ?? (m_animator = GetComponent<Animator>());

    public override bool Interactable
    {
        get => base.Interactable;
        set
        {
            base.Interactable = value;
            Show(value ? Idle : Disabled);
        }
    }

    /// <summary>Forgets every trigger of the animator that has not been taken yet.</summary>
    public void ResetAll() => Animator?.ResetTriggers();

    public virtual void OnPointerEnter(PointerEvent e) => React(Highlighted);

    public virtual void OnPointerExit(PointerEvent e) => React(Idle);

    public virtual void OnPointerDown(PointerEvent e) => React(Pressed);

    protected override void OnEnable()
    {
        if (!Interactable)
            Animator?.SetTrigger(Disabled);
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
    }

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;

    protected override void OnFocus(bool focused)
    {
        if (Interactable)
            Animator?.SetTrigger(Idle);
    }

    /// <summary>Another scene lies over this one: no pointer will leave the button any more.</summary>
    void OnActiveSceneChanged(Scene? former, Scene next)
    {
        if (Interactable && next != SceneObject.Scene)
            Animator?.SetTrigger(Idle);
    }

    void React(string trigger)
    {
        if (Interactable)
            Show(trigger);
    }

    void Show(string trigger)
    {
        ResetAll();
        Animator?.SetTrigger(trigger);
    }
}
