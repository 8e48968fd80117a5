namespace Harbinet.Engine;

/// <summary>How a movement gathers and loses speed. In = slow start, Out = slow end.</summary>
public enum Ease
{
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InElastic, OutElastic, InOutElastic,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
}

public static class Easing
{
    /// <summary>The share of the way covered after a share of the time; 0 gives 0 and 1 gives 1.</summary>
    public static float Evaluate(this Ease ease, float time)
    {
        if (time <= 0)
            return 0;
        if (time >= 1)
            return 1;
        if (ease == Ease.Linear)
            return time;

        // The kinds stand in groups of three: in, out, in and out.
        var kind = (Ease)(((int)ease - 1) / 3 * 3 + 1);
        return (((int)ease - 1) % 3) switch
        {
            0 => In(kind, time),
            1 => 1 - In(kind, 1 - time),
            _ => time < 0.5f ? In(kind, time * 2) / 2 : 1 - In(kind, 2 - time * 2) / 2,
        };
    }

    static float In(Ease kind, float t)
    {
        const float overshoot = 1.70158f;
        return kind switch
        {
            Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
            Ease.InQuad => t * t,
            Ease.InCubic => t * t * t,
            Ease.InQuart => t * t * t * t,
            Ease.InQuint => t * t * t * t * t,
            Ease.InExpo => MathF.Pow(2, 10 * (t - 1)) - (1 - t) / 1024,
            Ease.InCirc => 1 - MathF.Sqrt(1 - t * t),
            Ease.InElastic => -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * MathF.Tau / 0.3f),
            Ease.InBack => t * t * ((overshoot + 1) * t - overshoot),
            Ease.InBounce => 1 - Bounce(1 - t),
            _ => t,
        };
    }

    static float Bounce(float t)
    {
        const float strength = 7.5625f;
        return t switch
        {
            < 1 / 2.75f => Arc(0, 0),
            < 2 / 2.75f => Arc(1.5f / 2.75f, 0.75f),
            < 2.5f / 2.75f => Arc(2.25f / 2.75f, 0.9375f),
            _ => Arc(2.625f / 2.75f, 0.984375f),
        };

        float Arc(float middle, float least) => strength * (t - middle) * (t - middle) + least;
    }
}
