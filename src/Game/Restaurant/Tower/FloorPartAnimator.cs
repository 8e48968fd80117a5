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
