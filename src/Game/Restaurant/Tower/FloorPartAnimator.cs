namespace Harbinet.Restaurant;

/// <summary>
/// Moves something on a part of a floor. Those with the same <see cref="Id"/> play together: "Enter" whenever the part
/// appears, "Exit" before it goes.
/// </summary>
public abstract class FloorPartAnimator : Component
{
    public string id = "Enter";
    public float duration = 0.3f;
    public float delay;
    public Ease ease = Ease.OutQuad;

    /// <summary>Plays from the end state back to the start.</summary>
    public bool from;

    public SceneEvent animationCompleted = new();

    Tween? running;

    public string Id => id;

    public float Duration => duration;

    public SceneEvent AnimationCompleted => animationCompleted;

    /// <summary>Takes the start state, and moves from there to the end.</summary>
    public abstract Tween GetAnimationTween();

    /// <summary>Takes the end state at once.</summary>
    public abstract void ResetAnimation();

    /// <param name="fast">Only takes the end state, and tells nobody.</param>
    public void Play(string id, bool fast)
    {
        if (id != this.id)
            return;
        running?.Kill();
        ResetAnimation();
        if (fast)
            return;
        running = GetAnimationTween();
        if (from)
            running.SetEase(Backwards(ease));
        else
            running.SetEase(ease);
        running.SetDelay(delay).OnComplete(animationCompleted.Invoke);
    }

    protected override void OnDisable() => running?.Kill();

    static AnimationCurve Backwards(Ease ease) =>
        AnimationCurve.Linear([.. Enumerable.Range(0, 33).Select(step => (step / 32f, 1 - ease.Evaluate(step / 32f)))]);
}

public sealed class CanvasGroupFadeAnimation : FloorPartAnimator
{
    public float targetAlpha = 1, startingAlpha;

    CanvasGroup Group => SceneObject.GetOrAdd<CanvasGroup>();

    public override void ResetAnimation() => Group.Alpha = targetAlpha;

    public override Tween GetAnimationTween()
    {
        Group.Alpha = startingAlpha;
        return Group.TweenFade(targetAlpha, duration);
    }
}

public sealed class SpriteRendererColorAnimation : FloorPartAnimator
{
    public Color targetColor = Color.White, startingColor = Color.White;

    public Color Color { get => targetColor; set => targetColor = value; }

    Graphic Picture => GetComponent<Graphic>()!;

    public override void ResetAnimation() => Picture.Color = targetColor;

    public override Tween GetAnimationTween()
    {
        Picture.Color = startingColor;
        return Picture.TweenColor(targetColor, duration);
    }
}

public sealed class TransformScaleAnimation : FloorPartAnimator
{
    public Vector2 targetScale = Vector2.One, startingScale;

    public override void ResetAnimation() => Transform.LocalScale = new Vector3(targetScale, 0);

    public override Tween GetAnimationTween()
    {
        Transform.LocalScale = new Vector3(startingScale, 0);
        return Transform.TweenScale(new Vector3(targetScale, 0), duration);
    }
}

public sealed class TransformTranslationAnimation : FloorPartAnimator
{
    public Transform targetTransform = null!, startingTransform = null!;

    public override void ResetAnimation() => Transform.LocalPosition = targetTransform.LocalPosition;

    public override Tween GetAnimationTween()
    {
        Transform.Position = startingTransform.Position;
        return Transform.TweenLocalMove(targetTransform.LocalPosition, duration);
    }

    public void ResetPosition() => ResetAnimation();
}

/// <summary>Turns about z; more than 360 degrees turn more than once.</summary>
public sealed class TransformRotationAnimation : FloorPartAnimator
{
    public float targetRotation, startingRotation;

    public override void ResetAnimation() => Transform.LocalRotation = targetRotation;

    public override Tween GetAnimationTween()
    {
        Transform.LocalRotation = startingRotation;
        return Transform.TweenRotation(new Vector3(0, 0, targetRotation), duration);
    }
}

public abstract class ShakeAnimation : FloorPartAnimator
{
    public float strength = 10;
    public int vibrations = 10;
    public float randomness = 90;

    public override void ResetAnimation() => Transform.LocalRotation = 0;
}

public sealed class ShakeRotationAnimation : ShakeAnimation
{
    public override Tween GetAnimationTween() => Transform.TweenShakeRotation(new Vector3(0, 0, strength), duration, vibrations, randomness);
}

public sealed class ShakeScaleAnimation : ShakeAnimation
{
    public override Tween GetAnimationTween() => Transform.TweenShakeScale(new Vector3(strength), duration, vibrations, randomness);
}
