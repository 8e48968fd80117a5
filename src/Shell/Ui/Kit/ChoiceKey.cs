namespace Harbinet.Ui;

/// <summary>A key that can be the chosen one of several: it then shines in the sun's colour.</summary>
public sealed class ChoiceKey : Component
{
    SceneObject? glow;
    Selectable? key;
    bool isChosen;

    public bool IsChosen
    {
        get => isChosen;
        set
        {
            if (isChosen == value)
                return;
            isChosen = value;
            Show();
        }
    }

    protected override void OnEnable()
    {
        key = GetComponent<Selectable>();
        if (key is not null)
            key.StateChanged += OnStateChanged;
        Show();
    }

    protected override void OnDisable()
    {
        if (key is not null)
            key.StateChanged -= OnStateChanged;
    }

    void OnStateChanged(SelectionState state, bool instant) => Show();

    void Show()
    {
        if (key?.TargetGraphic is not Image picture)
            return;
        var isDisabled = key.State == SelectionState.Disabled;
        picture.Sprite = Sprites.Get(isDisabled ? "ui/key-disabled" : isChosen ? "ui/key-chosen" : "ui/key");
        if (isChosen && glow is null)
        {
            glow = Kit.Around("ui/glow-key", 0.7f)(Transform);
            glow.Transform.SetAsFirstSibling();
        }

        glow?.SetActive(isChosen && !isDisabled);
        GetComponentInChildren<ButtonFace>(includeInactive: true)?.SetInk(isChosen ? Theme.OnSun : null);
    }
}
