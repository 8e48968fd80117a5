using Harbinet.Engine;

namespace Zivazo;

/// <summary>How a value moves from one state to another.</summary>
public struct AnimationParameters<T>
{
    /// <summary>Seconds.</summary>
    public float duration;

    /// <summary>Seconds before the movement begins.</summary>
    public float delay;

    public Ease ease;
    public T startValue;
    public T endValue;

    /// <summary>Used in place of <see cref="ease"/> when there is one.</summary>
    public AnimationCurve? animationCurve;
}
