namespace Harbinet.MiniGames;

/// <summary>Tells that an animator has left the state.</summary>
public sealed class OnTicketsStateMachineAnimationExit : AnimatorStateBehaviour
{
    public SceneEvent OnAnimationExit { get; } = new();

    public override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) => OnAnimationExit.Invoke();
}
