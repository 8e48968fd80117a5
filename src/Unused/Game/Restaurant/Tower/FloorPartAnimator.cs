namespace Harbinet.Restaurant;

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
    public override Tween GetAnimationTween() =>
        Transform.TweenShakeRotation(new Vector3(0, 0, strength), duration, vibrations, randomness);
}

public sealed class ShakeScaleAnimation : ShakeAnimation
{
    public override Tween GetAnimationTween() => Transform.TweenShakeScale(new Vector3(strength), duration, vibrations, randomness);
}
