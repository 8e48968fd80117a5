namespace Harbinet.LuckyWheel;

/// <summary>Turns the wheel until a slice stands under the pointer.</summary>
public sealed class LuckyWheelRotatingContentController : Component
{
    /// <summary>The part that turns, with the slices.</summary>
    public RectTransform rotatingContent = null!;

    /// <summary>The rim, which trembles along.</summary>
    public RectTransform wheelTransform = null!;

    /// <summary>The wheel is drawn back before it is let go.</summary>
    public float initialBackwardsRotation = 10;

    public float initialBackwardsRotationDuration = 0.5f;
    public AnimationCurve initialBackwardsRotationCurve = AnimationCurve.Of(Ease.InOutSine);

    /// <summary>Full turns besides the way to the slice.</summary>
    public int totalFullRotations = 2;

    public float mainRotationDuration = 5;

    public AnimationCurve mainRotationCurve = Heavy(speedUp: 0.1f, friction: 2.1f);

    public float shakeRotationAmount = 0.4f;
    public float shakeRotationDuration = 3;
    public AnimationCurve shakeRotationCurve = AnimationCurve.Linear((0, 0), (1, 1));

    Sequence? _sequence;
    float angle;

    float Angle
    {
        get => angle;
        set => rotatingContent.LocalRotation = angle = value;
    }

    /// <returns>Ends with the turn.</returns>
    public Task RotateWheel(LuckyWheelSliceController targetSlice)
    {
        _sequence?.Kill();
        angle = Normalised(rotatingContent.LocalRotation);
        var end = -360f * totalFullRotations - Normalised(targetSlice.Transform.LocalRotation);
        var seconds = initialBackwardsRotationDuration + mainRotationDuration;
        _sequence = new Sequence()
            .Append(Turn(angle + initialBackwardsRotation, initialBackwardsRotationDuration).SetEase(initialBackwardsRotationCurve))
            .Append(Turn(end, mainRotationDuration).SetEase(mainRotationCurve));
        // A turned rim costs as much as the wheel itself, unless a graphics card draws it.
        if (!Screen.IsPaintedByProcessor)
            _sequence.Join(wheelTransform.TweenShakeRotation(new(0, 0, shakeRotationAmount), shakeRotationDuration, 40, 30)
                .SetEase(shakeRotationCurve));
        _sequence.OnStart(() => FXController.Instance?.PlaySoundWithDuration(SoundId.luckyWheelWaiting, seconds));
        _sequence.SetTarget(this);
        return _sequence.ToTask();
    }

    internal static float Normalised(float degrees) => (degrees % 360 + 360) % 360;

    /// <summary>Gathers speed for that share of the time, and then runs down: the more friction, the longer it creeps at the end.</summary>
    static AnimationCurve Heavy(float speedUp, float friction)
    {
        const int Parts = 40;
        var top = 1 / (speedUp / 2 + (1 - speedUp) / (friction + 1));
        return new([.. Enumerable.Range(0, Parts + 1).Select(part =>
        {
            var time = (float)part / Parts;
            var left = (1 - time) / (1 - speedUp);
            var (way, speed) = time < speedUp
                ? (top * time * time / (2 * speedUp), top * time / speedUp)
                : (1 - top * (1 - speedUp) / (friction + 1) * MathF.Pow(left, friction + 1), top * MathF.Pow(left, friction));
            return new CurveKey(time, way, speed, speed);
        })]);
    }

    Tween Turn(float end, double seconds) => Tweens.To(() => Angle, value => Angle = value, end, seconds);
}

/// <summary>The pointer. The pins of the wheel push it aside, faster the faster they come.</summary>
public sealed class LuckyWheelIndicatorController : Component
{
    public Transform targetTransform = null!;
    public float sectionsAngle = 36;

    /// <summary>At full speed the pins strike so many degrees earlier.</summary>
    public float angleAnticipation = 2;

    public float indicatorTweenAngle = 20;

    /// <summary>Seconds of a kick at the highest and at the lowest speed.</summary>
    public float maxSpeed = 0.09f, minSpeed = 0.3f;

    /// <summary>The highest and the lowest speed, in degrees a frame.</summary>
    public float maxDelta = 9, minDelta = 0.3f;

    Sequence? _currentTween;
    float _halfAngle, _tweenDuration, _anticipationAngle, last;
    int section;

    protected override void OnEnable()
    {
        (_halfAngle, _tweenDuration, _anticipationAngle) = (sectionsAngle * 0.5f, maxSpeed, angleAnticipation);
        last = LuckyWheelRotatingContentController.Normalised(targetTransform.LocalRotation);
        section = SectionAt(last);
    }

    protected override void OnLateUpdate()
    {
        var angle = LuckyWheelRotatingContentController.Normalised(targetTransform.LocalRotation);
        if (angle == last)
            return;
        var now = SectionAt(angle);
        if (now != section)
        {
            section = now;
            Tick();
        }

        var speed = (Math.Clamp(MathF.Abs(angle - last), minDelta, maxDelta) - minDelta) / (maxDelta - minDelta);
        (_tweenDuration, _anticipationAngle, last) = (minSpeed + (maxSpeed - minSpeed) * speed, angleAnticipation * speed, angle);
    }

    int SectionAt(float angle) => Math.Abs((int)MathF.Floor((_halfAngle + angle + _anticipationAngle) / sectionsAngle) % 10);

    void Tick()
    {
        _currentTween?.Kill();
        Transform.LocalRotation = 0;
        _currentTween = new Sequence()
            .Append(Transform.TweenRotation(indicatorTweenAngle, _tweenDuration * 0.5).SetEase(Ease.OutQuad).OnStart(static () =>
            {
                FXController.Instance?.PlaySoundSparingly(SoundId.luckyWheelClick, 0.05);
                ZivazoVibrationController.Vibrate();
            }))
            .Append(Transform.TweenRotation(0, _tweenDuration * 0.5).SetEase(Ease.OutQuad));
        _currentTween.SetTarget(Transform);
    }
}
