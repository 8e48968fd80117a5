using System.Collections;

namespace Zivazo;

/// <summary>A bar that is filled by shares, or drains as a timer, with its value beside it.</summary>
public sealed class BarFiller : Component
{
    /// <summary>The bar stays a little inside its frame.</summary>
    const float ShareOfFrame = 0.95f;

    public TextLabel? text;
    public RectTransform? bar;

    bool isTimer;
    float _currentFill;

    public float CurrentFill => _currentFill;

    float barWidth => RectTransform.Width * ShareOfFrame;

    /// <summary>Counts from the old to the new value while the bar moves along.</summary>
    public void FillBarWithRate(int oldValue, int newValue, int maximum, bool animated, Action? onComplete = null, float delay = 0)
    {
        _currentFill = ShareOf(newValue, maximum);
        FillBar(ShareOf(oldValue, maximum), _currentFill, animated, delay);
        if (!animated)
        {
            Write(newValue);
            onComplete?.Invoke();
            return;
        }

        Write(oldValue);
        var shown = oldValue;
        Tweens.To(() => shown, value => Write(shown = value), newValue, _currentFill)
            .SetEase(Ease.Linear).SetDelay(delay).SetTarget(this).OnComplete(() => onComplete?.Invoke());

        void Write(int value)
        {
            if (text.IsPresent())
                text.Text = $"{value}/{maximum}";
        }
    }

    public void FillBar(float oldFill, float newFill, bool animated, float delay)
    {
        if (!bar.IsPresent())
            return;
        SetWidth(barWidth * (animated ? oldFill : newFill));
        if (animated)
            TweenWidth(barWidth * newFill, newFill).SetDelay(delay);
    }

    public void FillBar(float fill, bool animated)
    {
        _currentFill = fill;
        if (!bar.IsPresent())
            return;
        if (animated)
            TweenWidth(barWidth * fill, 1);
        else
            SetWidth(barWidth * fill);
    }

    public void FillBarWithText(float fill, string shown, bool animated)
    {
        FillBar(fill, animated);
        if (text.IsPresent())
            text.Text = shown;
    }

    /// <summary>Drains the full bar over so many seconds.</summary>
    public void StartTimer(float seconds, Action? onComplete = null)
    {
        if (!bar.IsPresent())
            return;
        SetWidth(barWidth);
        TweenWidth(0, seconds).OnKill(() => isTimer = false).OnComplete(() =>
        {
            // First, because the action may start the next timer.
            isTimer = false;
            onComplete?.Invoke();
        });
        isTimer = true;
    }

    protected override void OnEnable() => OrientationManager.OrientationChangedOneFrameAgo += FitAgain;

    protected override void OnDisable() => OrientationManager.OrientationChangedOneFrameAgo -= FitAgain;

    void FitAgain(object? sender, OrientationChangedEventArgs e) => StartRoutine(FitInNextFrame());

    IEnumerator FitInNextFrame()
    {
        yield return null;
        if (isTimer || !bar.IsPresent())
            yield break;
        Tweens.Kill(bar);
        SetWidth(barWidth * _currentFill);
    }

    Tween TweenWidth(float width, float seconds)
    {
        Tweens.Kill(bar!);
        return bar!.TweenSizeDelta(bar!.SizeDelta with { X = width }, seconds).SetEase(Ease.Linear);
    }

    void SetWidth(float width) => bar!.SizeDelta = bar.SizeDelta with { X = width };

    static float ShareOf(int value, int maximum) => maximum == 0 ? 0 : (float)value / maximum;
}
