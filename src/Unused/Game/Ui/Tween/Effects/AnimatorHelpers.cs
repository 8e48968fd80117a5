namespace Zivazo;

/// <param name="Weight">The share of the draws that it gets.</param>
public sealed record WeightedClip(AnimationClip Clip, float Weight);

/// <summary>Plays one of several clips at random; what their weights leave over is the idle clip's.</summary>
public sealed class RandomizedAnimations : Component
{
    public AnimationClip idleClip = null!;
    public WeightedClip[] clips = [];

    Animator? _anim;

    public Animator Anim => _anim ??= GetComponent<Animator>()!;

    public void PickNewAnimation() => Anim.Play(PickAnimationName(Chance.Shared.NextSingle()));

    /// <param name="extraction">From 0 to 1.</param>
    public string PickAnimationName(float extraction)
    {
        var sum = 0f;
        foreach (var clip in clips)
            if (extraction < (sum += clip.Weight))
                return clip.Clip.Name;
        return idleClip.Name;
    }
}

public enum ParameterType
{
    Float = 0,
    Int = 1,
    Bool = 2,
    Trigger = 3,
}

/// <summary>A value for a parameter of an animator.</summary>
public sealed record ParameterData(string name, ParameterType type, float floatValue = 0, int intValue = 0, bool boolValue = false);

/// <summary>Gives the animator on its object these values whenever it appears.</summary>
public sealed class SetAnimatorParameterWhenEnabled : Component
{
    public ParameterData[] parameters = [];

    Animator animator = null!;

    protected override void OnWakeUp() => animator = GetComponent<Animator>()!;

    protected override void OnEnable()
    {
        foreach (var parameter in parameters)
            switch (parameter.type)
            {
                case ParameterType.Float:
                    animator.SetFloat(parameter.name, parameter.floatValue);
                    break;
                case ParameterType.Int:
                    animator.SetInteger(parameter.name, parameter.intValue);
                    break;
                case ParameterType.Bool:
                    animator.SetBool(parameter.name, parameter.boolValue);
                    break;
                case ParameterType.Trigger:
                    animator.SetTrigger(parameter.name);
                    break;
                default:
                    Log.Warning($"Unrecognized parameter type {parameter.type} for {parameter.name}");
                    break;
            }
    }
}

/// <summary>Lets a moment of a clip raise an event.</summary>
public sealed class AnimationInvokeEvent : Component
{
    public SceneEvent? animationEvent;

    public void PlayEvent() => animationEvent?.Invoke();
}

/// <summary>Lets a moment of a clip switch the animator off.</summary>
public sealed class DisableAnimator : Component
{
    public Animator? animator;

    public Animator Animator => animator.OrNull() ?? GetComponent<Animator>()!;

    public void TurnOffAnimator() => Animator.Enabled = false;
}
