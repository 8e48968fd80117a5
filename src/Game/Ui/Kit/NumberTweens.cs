using Harbinet.Engine;

namespace Harbinet.Ui.Kit;

public static class NumberTweens
{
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
