using System.Collections;

namespace Zivazo;

/// <summary>A row of modes, with a slider under the chosen one.</summary>
public sealed class UISelector : Component
{
    /// <summary>One for each mode, from left to right.</summary>
    public TextLabel[] texts = [];

    public RectTransform containerTransform = null!;
    public RectTransform slider = null!;

    /// <summary>How much wider the slider is than its mode.</summary>
    public float sliderMargin = 10;

    /// <summary>The text colour of the chosen mode, and that of the others.</summary>
    public Color whiteColor = Color.White;
    public Color alphaColor = Color.White.WithAlpha(0.6f);
    public float changeModeDuration = 0.18f;
    public AnimationCurve changeModeCurve = AnimationCurve.Of(Ease.OutCubic);

    public Action<int>? onModeSwitched;
    bool initialized;

    public TextLabel? activeText { get; private set; }

    /// <param name="onModeSwitched">Hears of every choice after the first.</param>
    /// <param name="onStartTransaction">Raised by the owner when the modes must wait, as is the next one when they may go on.</param>
    public void InitSelector(
        Action<int>? onModeSwitched, int initialIndex, SceneEvent? onStartTransaction = null, SceneEvent? onEndTransaction = null)
    {
        this.onModeSwitched = onModeSwitched;
        onStartTransaction?.AddListener(BlockSelector);
        onEndTransaction?.AddListener(UnlockSelector);
        SwitchMode(initialIndex);
        FitSlider();
        initialized = true;
    }

    public void SwitchMode(int index)
    {
        if (index < 0 || index >= texts.Length)
            return;
        Tweens.Kill(slider);
        slider.TweenAnchorPositionX(MiddleOf(index), changeModeDuration).SetEase(changeModeCurve);
        activeText = texts[index];
        foreach (var text in texts)
        {
            Tweens.Kill(text);
            text.TweenColor(text == activeText ? whiteColor : alphaColor, changeModeDuration);
        }

        if (initialized)
            onModeSwitched?.Invoke(index);
    }

    /// <summary>The texts take the clicks, which then do nothing.</summary>
    public void BlockSelector() => SetTextsAsTargets(true);

    public void UnlockSelector() => SetTextsAsTargets(false);

    // One that was hidden in its first frames has missed its size.
    protected override void OnEnable() => FitSlider();

    protected override void OnStart()
    {
        LayoutRebuilder.ForceRebuildImmediate(containerTransform);
        StartRoutine(FitAfterLayout());
    }

    protected override void OnRectChanged() => FitSlider();

    IEnumerator FitAfterLayout()
    {
        yield return null;
        FitSlider();
    }

    void FitSlider()
    {
        if (activeText is null)
            return;
        Tweens.Kill(slider);
        slider.AnchoredPosition = slider.AnchoredPosition with { X = MiddleOf(Array.IndexOf(texts, activeText)) };
        slider.SizeDelta = slider.SizeDelta with { X = containerTransform.Width / texts.Length + sliderMargin };
    }

    float MiddleOf(int index) => containerTransform.Width / (2 * texts.Length) * (2 * index + 1);

    void SetTextsAsTargets(bool isTarget)
    {
        foreach (var text in texts)
            text.RaycastTarget = isTarget;
    }
}
