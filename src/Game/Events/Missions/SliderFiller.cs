namespace Harbinet.DailyMissionsV2;

static class SliderFiller
{
    /// <summary>Moves the slider to a value, and then does what follows.</summary>
    public static void Fill(Slider slider, float value, double seconds, Action? filled)
    {
        Tweens.Kill(slider);
        slider.TweenValue(value, seconds).SetEase(Ease.OutCubic).OnComplete(() => filled?.Invoke());
    }
}
