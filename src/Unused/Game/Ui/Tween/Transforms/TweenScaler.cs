namespace Zivazo;

/// <summary>Lets its object grow and shrink away.</summary>
public sealed class TweenScaler : Component
{
    /// <summary>Shrinking remembers the present scale as the one to come back to.</summary>
    public bool fromCurrentValue;

    public float scaleTargetIn = 1;
    public float scaleTargetOut;
    public float durationIn = 1;
    public float durationOut = 1;
    public float delayIn;
    public float delayOut;
    public Ease easeIn = Ease.OutQuad;
    public Ease easeOut = Ease.OutQuad;
    public SceneEvent onAnimationStart = new();
    public SceneEvent onAnimationEnd = new();

    Tween? scaling;
    bool isAway;

    /// <summary>The last call holds: it ends a scaling that still runs.</summary>
    public void Scale(bool animateIn)
    {
        // On its way or gone, the object has no scale to come back to.
        if (fromCurrentValue && !animateIn && !isAway && scaling is not { IsActive: true })
            scaleTargetIn = Transform.LocalScale.X;
        isAway = !animateIn;
        scaling?.Kill();
        onAnimationStart.Invoke();
        scaling = Transform.TweenScale(animateIn ? scaleTargetIn : scaleTargetOut, animateIn ? durationIn : durationOut)
            .SetEase(animateIn ? easeIn : easeOut)
            .SetDelay(animateIn ? delayIn : delayOut)
            .OnComplete(onAnimationEnd.Invoke);
    }
}

/// <summary>The handle of a switch that gives way.</summary>
public sealed class ToggleMovement : Component
{
    public RectTransform toggleRect = null!;
    public float toggleMovementDuration = 0.2f;
    public AnimationCurve toggleHideCurve = AnimationCurve.Of(Ease.OutQuad);

    public void HideToggle()
    {
        Tweens.Kill(toggleRect);
        toggleRect.AnchoredPosition = new(-68, 0);
        toggleRect.TweenPunchPosition(new(20, 0, 0), toggleMovementDuration, 0, 0).SetEase(toggleHideCurve);
    }
}

/// <summary>Particles don't fade with a canvas; this shows them only while it is all but opaque.</summary>
public sealed class CanvasColorFadeEvent : Component
{
    public ParticleSystem?[] particles = [];

    public void SetParticles(ParticleSystem?[] particles) => this.particles = particles;

    public void SetAlpha(float alpha)
    {
        var visible = alpha > 0.9f;
        foreach (var particle in particles)
            if (particle.IsPresent() && particle.SceneObject.ActiveInHierarchy != visible)
                particle.SceneObject.SetActive(visible);
    }
}
