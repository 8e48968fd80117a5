namespace Harbinet.TweenLibrary;

/// <summary>One step of a sequence. Steps run beside one another, each from its own time.</summary>
public abstract class UITweenData(float tweenDuration, AnimationCurve? tweenCurve, float startMovementDelay)
{
    /// <summary>Seconds.</summary>
    public float TweenDuration { get; set; } = tweenDuration;

    public AnimationCurve? TweenCurve { get; set; } = tweenCurve;

    /// <summary>Seconds from the start of the sequence.</summary>
    public float StartMovementDelay { get; set; } = startMovementDelay;
}

public sealed class UITweenFadeData(
    float tweenDuration = 0, AnimationCurve? tweenCurve = null, float startMovementDelay = 0, float finalFade = 0)
    : UITweenData(tweenDuration, tweenCurve, startMovementDelay)
{
    public float FinalFade { get; set; } = finalFade;
}

public sealed class UITweenScaleData(
    float tweenDuration = 0, AnimationCurve? tweenCurve = null, float startMovementDelay = 0, Vector3 finalScale = default)
    : UITweenData(tweenDuration, tweenCurve, startMovementDelay)
{
    public Vector3 FinalScale { get; set; } = finalScale;
}

public sealed class UITweenPunchScaleData(
    float tweenDuration = 0, AnimationCurve? tweenCurve = null, float startMovementDelay = 0,
    Vector3 punchMagnitude = default, int punchVibrato = 0, float punchElasticity = 0)
    : UITweenData(tweenDuration, tweenCurve, startMovementDelay)
{
    public Vector3 PunchMagnitude { get; set; } = punchMagnitude;

    public int PunchVibrato { get; set; } = punchVibrato;

    public float PunchElasticity { get; set; } = punchElasticity;
}

public sealed class UITweenPathData(
    float tweenDuration = 0, AnimationCurve? tweenCurve = null, float startMovementDelay = 0,
    List<Vector3>? pathPoints = null, PathType pathType = PathType.Straight)
    : UITweenData(tweenDuration, tweenCurve, startMovementDelay)
{
    /// <summary>Local positions.</summary>
    public List<Vector3> PathPoints { get; set; } = pathPoints ?? [];

    public PathType PathType { get; set; } = pathType;

    public void AddPointToPath(Vector3 point, int position) => PathPoints.Insert(position, point);
}
