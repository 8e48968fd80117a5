namespace Zivazo;

/// <summary>
/// How a value moves from one state to another. The builders change the value that they are called on; to keep a stored
/// one, begin with <see cref="CreateCopy"/>.
/// </summary>
/// <param name="duration">Seconds.</param>
/// <param name="delay">Seconds before the movement begins.</param>
/// <param name="animationCurve">Used in place of the ease when there is one.</param>
public struct AnimationParameters<T>(float duration, float delay, Ease ease, AnimationCurve? animationCurve, T startValue, T endValue)
{
    public float duration = duration;
    public float delay = delay;
    public Ease ease = ease;
    public T startValue = startValue;
    public T endValue = endValue;
    public AnimationCurve? animationCurve = animationCurve;

    public AnimationParameters(float duration, float delay, Ease ease, T startValue, T endValue)
        : this(duration, delay, ease, null, startValue, endValue) { }

    public AnimationParameters(float duration, float delay, AnimationCurve animationCurve, T startValue, T endValue)
        : this(duration, delay, Ease.Linear, animationCurve, startValue, endValue) { }

    public readonly float Duration => duration;
    public readonly float Delay => delay;
    public readonly Ease Ease => ease;
    public readonly T StartValue => startValue;
    public readonly T EndValue => endValue;
    public readonly AnimationCurve? AnimationCurve => animationCurve;

    public AnimationParameters<T> WithDuration(float value) => this = this with { duration = value };
    public AnimationParameters<T> WithDelay(float value) => this = this with { delay = value };
    public AnimationParameters<T> WithEase(Ease value) => this = this with { ease = value };
    public AnimationParameters<T> WithEase(AnimationCurve value) => this = this with { animationCurve = value };
    public AnimationParameters<T> WithStartValue(T value) => this = this with { startValue = value };
    public AnimationParameters<T> WithEndValue(T value) => this = this with { endValue = value };

    public readonly AnimationParameters<T> CreateCopy() => animationCurve is null ? this : this with { ease = Ease.Linear };
}
