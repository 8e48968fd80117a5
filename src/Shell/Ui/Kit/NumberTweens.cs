namespace Harbinet.Ui;

public static class NumberTweens
{
    public static Tween DOFontSize(this TextLabel label, float end, double seconds) =>
        Tweens.To(() => label.FontSize, value => label.FontSize = value, end, seconds).SetTarget(label);

    /// <summary>Counts a whole number up or down in a label; <paramref name="write"/> says how it reads.</summary>
    public static Tween TweenNumber(this TextLabel label, long from, long to, double seconds, Func<long, string>? write = null)
    {
        var shown = from;
        return Tweens.To(() => shown, value =>
        {
            shown = value;
            label.Text = write?.Invoke(value) ?? value.ToString();
        }, to, seconds).SetEase(Ease.OutCubic).SetTarget(label);
    }
}
