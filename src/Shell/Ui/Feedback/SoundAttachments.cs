namespace Zivazo;

/// <summary>Gives the control on the same object a sound.</summary>
public abstract class UIAudio<TControl> : Component where TControl : Component
{
    public TControl? control;

    /// <summary>What the control plays.</summary>
    public SoundId soundId { get; set; } = SoundId.buttonClick;

    protected void Play() => FXController.Instance?.PlaySound(soundId, 0);

    protected abstract void Hook(TControl control);

    protected abstract void Unhook(TControl control);

    protected override void OnEnable()
    {
        control = control.OrNull() ?? GetComponent<TControl>();
        if (control is not null)
            Hook(control);
    }

    protected override void OnDisable()
    {
        if (control.IsPresent())
            Unhook(control);
    }
}

public sealed class UIAudioButton : UIAudio<Button>
{
    protected override void Hook(Button button) => button.OnClick.AddListener(Play);

    protected override void Unhook(Button button) => button.OnClick.RemoveListener(Play);
}

/// <summary>Sounds when the toggle turns on, not when it turns off.</summary>
public sealed class UIAudioToggle : UIAudio<Toggle>
{
    public UIAudioToggle() => soundId = SoundId.toggle;

    protected override void Hook(Toggle toggle) => toggle.OnValueChanged.AddListener(PlayIfOn);

    protected override void Unhook(Toggle toggle) => toggle.OnValueChanged.RemoveListener(PlayIfOn);

    void PlayIfOn(bool isOn)
    {
        if (isOn)
            Play();
    }
}

/// <summary>For the slider of the effects' volume: whoever lets it go hears how loud they are now.</summary>
public sealed class VolumeSample : Component, IPointerUpHandler
{
    public void OnPointerUp(PointerEvent e) => FXController.Instance?.PlaySound(SoundId.toggle);
}
