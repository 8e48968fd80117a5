namespace Zivazo;

/// <summary>Tells of entering and leaving a state.</summary>
public sealed class StateMachineBehaviourLifeCycleEvents : AnimatorStateBehaviour
{
    public sealed class StateInfoEvent : SceneEvent<AnimatorStateInfo>;

    public StateInfoEvent EnterEvent { get; } = new();

    public StateInfoEvent ExitEvent { get; } = new();

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) => EnterEvent.Invoke(state);

    public override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) => ExitEvent.Invoke(state);
}
