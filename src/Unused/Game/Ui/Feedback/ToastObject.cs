namespace Zivazo;

/// <summary>A plain message that fades in and out. Whoever shows it writes its text.</summary>
public sealed class ToastObject : Component
{
    public CanvasGroup content = null!;
    public float fadeDuration = 0.75f;
    public float duration = 2.5f;
    public TextLabel? textComp;

    /// <summary>Times that aren't above 0 are the toast's own.</summary>
    public void Show(float fadeDuration = 0, float displayDuration = 0)
    {
        if (SceneObject.ActiveSelf)
            return;
        var fade = fadeDuration > 0 ? fadeDuration : this.fadeDuration;
        SceneObject.SetActive(true);
        content.Alpha = 0;
        new Sequence()
            .Append(content.TweenFade(1, fade))
            .AppendInterval(displayDuration > 0 ? displayDuration : duration)
            .Append(content.TweenFade(0, fade))
            .AppendCallback(() => SceneObject.SetActive(false))
            .SetTarget(content);
    }
}

/// <summary>Where a scene keeps its plain message: the template, and the one that shows.</summary>
public sealed class Toast : Component
{
    public ToastObject? toastTemplate;
    public ToastObject? _toast;
}

/// <summary>A button that shows a message.</summary>
public sealed class ToastButton : Component
{
    public string localizationKey = "";
    public string fallbackText = "";
    public Button? button;

    public void ShowToast() =>
        ToastManager.Show(PhraseLocalization.GetTranslationText(localizationKey) ?? fallbackText, ToastType.Info);

    protected override void OnEnable()
    {
        button = button.OrNull() ?? GetComponent<Button>();
        ListenWhileEnabled(button?.OnClick, ShowToast);
    }
}
