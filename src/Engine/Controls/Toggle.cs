namespace Harbinet.Engine;

public class Toggle : Selectable, IPointerClickHandler, ISubmitHandler
{
    bool isOn;
    Graphic? graphic;
    ToggleGroup? group;

    public SceneEvent<bool> OnValueChanged { get; set; } = new();

    public bool IsOn { get => isOn; set => SetIsOn(value, notify: true); }

    /// <summary>Shown while the toggle is on.</summary>
    public Graphic? Graphic
    {
        get => graphic;
        set
        {
            graphic = value;
            ShowGraphic();
        }
    }

    /// <summary>Of a group's toggles only one is on.</summary>
    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Leave(this);
            group = value;
            if (IsActiveAndEnabled)
                group?.Join(this);
        }
    }

    public void SetIsOnWithoutNotify(bool value) => SetIsOn(value, notify: false);

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left && !e.IsSecondHalf)
            OnSubmit();
    }

    public virtual void OnSubmit()
    {
        if (IsInteractable)
            IsOn = !isOn;
    }

    void SetIsOn(bool value, bool notify)
    {
        if (isOn == value || (!value && group is { AllowSwitchOff: false } && group.IsLast(this)))
            return;
        isOn = value;
        ShowGraphic();
        if (value)
            group?.SwitchOffOthers(this, notify);
        if (notify)
            OnValueChanged.Invoke(value);
    }

    void ShowGraphic()
    {
        if (graphic.IsPresent())
            graphic.Enabled = isOn;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowGraphic();
        group?.Join(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        group?.Leave(this);
    }
}

public class ToggleGroup : Component
{
    readonly List<Toggle> toggles = [];

    /// <summary>Whether none may be on.</summary>
    public bool AllowSwitchOff { get; set; }

    internal void Join(Toggle toggle)
    {
        if (toggles.Contains(toggle))
            return;
        toggles.Add(toggle);
        if (toggle.IsOn)
            SwitchOffOthers(toggle, notify: true);
    }

    internal void Leave(Toggle toggle) => toggles.Remove(toggle);

    internal bool IsLast(Toggle toggle) => toggles.Contains(toggle) && !toggles.Exists(other => other != toggle && other.IsOn);

    internal void SwitchOffOthers(Toggle on, bool notify)
    {
        foreach (var toggle in toggles.ToArray())
            if (toggle == on)
                continue;
            else if (notify)
                toggle.IsOn = false;
            else
                toggle.SetIsOnWithoutNotify(false);
    }
}
