/*
 * Holds one on/off state and mirrors it in an optional animator and a label. Setting Status is the
 * main path: it stores the value, refreshes both displays and then raises onToggled. Both
 * translations are cached, so a toggle only picks one of them.
 */
namespace Harbinet.Components.UI;

public sealed class ToggledEvent : SceneEvent<bool>;

/// <summary>Shows a state by an animator and a text.</summary>
public sealed class UIToggleComponent : Component
{
    const string IsOn = "IsOn";

    public ToggledEvent onToggled = new();
    public string localizedOnKey = "";
    public string localizedOffKey = "";
    public TextLabel localizedText = null!;

    bool status;
    string? _localizedOn;
    string? _localizedOff;
    Animator? _animator;

    public bool Status
    {
        get => status;
        set
        {
            // Setting the same value again also refreshes and raises the event.
            status = value;
            Refresh();
            onToggled.Invoke(value);
        }
    }

    public void Toggle() => Status = !Status;

    public void Refresh()
    {
        (_animator ??= GetComponent<Animator>())?.SetBool(IsOn, status);
        UpdateText();
    }

    public void UpdateText()
    {
        // Covers a state that is set before OnEnable has filled the cache.
        if (string.IsNullOrEmpty(_localizedOn) || string.IsNullOrEmpty(_localizedOff))
            LocalizeTexts();
        localizedText.Text = (status ? _localizedOn : _localizedOff)!;
    }

    /// <summary>Without a translation, the key itself shows.</summary>
    public void LocalizeTexts()
    {
        _localizedOn = PhraseLocalization.GetTranslationText(localizedOnKey) ?? localizedOnKey;
        _localizedOff = PhraseLocalization.GetTranslationText(localizedOffKey) ?? localizedOffKey;
    }

    /// <summary>
    /// Renews the cached translations only; the label changes with the next UpdateText.
    /// </summary>
    protected override void OnEnable() => LocalizeTexts();

    protected override void OnStart() => Refresh();
}
