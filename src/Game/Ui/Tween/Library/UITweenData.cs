using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.TweenLibrary;

/// <summary>One step of a sequence. Steps run beside one another, each from its own time.</summary>
public abstract class UITweenData(float duration = 0, AnimationCurve? curve = null, float delay = 0)
{
    /// <summary>Seconds.</summary>
    public float TweenDuration { get; set; } = duration;

    public AnimationCurve? TweenCurve { get; set; } = curve;

    /// <summary>Seconds from the start of the sequence.</summary>
    public float StartMovementDelay { get; set; } = delay;

    internal virtual UITweenData Copy() => (UITweenData)MemberwiseClone();
}

public sealed class UITweenFadeData(float duration = 0, AnimationCurve? curve = null, float delay = 0, float finalFade = 0) : UITweenData(duration, curve, delay)
{
    public float FinalFade { get; set; } = finalFade;
}

public sealed class UITweenMovementData(float duration = 0, AnimationCurve? curve = null, float delay = 0) : UITweenData(duration, curve, delay)
{
    public Vector2 FinalAnchorPosition { get; set; }
}

public sealed class UITweenScaleData(float duration = 0, AnimationCurve? curve = null, float delay = 0, Vector3 finalScale = default) : UITweenData(duration, curve, delay)
{
    public Vector3 FinalScale { get; set; } = finalScale;
}

public sealed class UITweenPunchScaleData(float duration = 0, AnimationCurve? curve = null, float delay = 0) : UITweenData(duration, curve, delay)
{
    public Vector3 PunchMagnitude { get; set; }
    public int PunchVibrato { get; set; }
    public float PunchElasticity { get; set; }
}

public sealed class UITweenPathData(float duration = 0, AnimationCurve? curve = null, float delay = 0) : UITweenData(duration, curve, delay)
{
    /// <summary>Local positions.</summary>
    public List<Vector3> PathPoints { get; set; } = [];

    public PathType PathType { get; set; }

    public void AddPointToPath(Vector3 point, int position) => PathPoints.Insert(position, point);

    internal override UITweenData Copy()
    {
        var copy = (UITweenPathData)base.Copy();
        copy.PathPoints = [.. PathPoints];
        return copy;
    }
}

public sealed class UITweenRotationData(float duration = 0, AnimationCurve? curve = null, float delay = 0) : UITweenData(duration, curve, delay)
{
    /// <summary>Degrees; beyond 360 the target turns more than once.</summary>
    public float ZRotation { get; set; }
}
