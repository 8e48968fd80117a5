namespace Harbinet.Engine;

/// <summary>What a state behaviour and others are told about a state.</summary>
public readonly record struct AnimatorStateInfo(string Name, float Length, bool Loop, float Time);

/// <summary>Hears when an animator comes into a state and leaves it.</summary>
public abstract class AnimatorStateBehaviour
{
    public virtual void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) { }

    public virtual void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) { }
}

public sealed class AnimatorState(string name, AnimationClip? clip)
{
    public string Name { get; } = name;

    public AnimationClip? Clip { get; } = clip;

    public float Speed { get; set; } = 1;

    /// <summary>Shared by all animators of the controller.</summary>
    public List<AnimatorStateBehaviour> Behaviours { get; } = [];
}

/// <summary>The states and the ways between them. Many animators may share one.</summary>
public sealed class AnimatorController
{
    internal sealed record Way(string? From, string To, string? Trigger, Func<Animator, bool>? When);

    internal readonly Dictionary<string, AnimatorState> States = [];
    internal readonly List<Way> Ways = [];

    /// <summary>The first state added is the one in which every animator begins.</summary>
    internal AnimatorState? First { get; private set; }

    public AnimatorState? this[string state] => States.GetValueOrDefault(state);

    public AnimatorController State(string name, AnimationClip? clip = null, float speed = 1, params AnimatorStateBehaviour[] behaviours)
    {
        var state = new AnimatorState(name, clip) { Speed = speed };
        state.Behaviours.AddRange(behaviours);
        States[name] = state;
        First ??= state;
        return this;
    }

    /// <summary>A way that is taken on a trigger or as soon as a condition holds; with neither, when the clip has ended.</summary>
    /// <param name="from">Null for a way out of every state.</param>
    public AnimatorController Go(string? from, string to, string? on = null, Func<Animator, bool>? when = null)
    {
        Ways.Add(new Way(from, to, on, when));
        return this;
    }
}
