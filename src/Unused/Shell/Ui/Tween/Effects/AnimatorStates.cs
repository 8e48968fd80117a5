namespace Zivazo;

/// <summary>The same, with who entered it.</summary>
public sealed class StateMachineBehaviourLifeCycleLayerEvents : AnimatorStateBehaviour
{
    /// <summary>The last number is the animator's layer.</summary>
    public sealed class StateInfoEvent : SceneEvent<Animator, AnimatorStateInfo, int>;

    public StateInfoEvent EnterEvent { get; } = new();

    public StateInfoEvent ExitEvent { get; } = new();

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) => EnterEvent.Invoke(animator, state, layer);

    public override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) => ExitEvent.Invoke(animator, state, layer);
}

/// <param name="trigger">Set on the animator when the entry is drawn.</param>
/// <param name="probability">All of a node's add up to 1.</param>
/// <param name="repetitionMin">How often the entry comes again before the next draw.</param>
/// <param name="repetitionMax">One more than at most.</param>
public sealed record TriggerProbability(string trigger, float probability, int repetitionMin, int repetitionMax);

/// <summary>Leads out of a state by one of several triggers, drawn at random.</summary>
public sealed class ProbabilityStateMachineNode(params TriggerProbability[] triggerProbabilityList) : AnimatorStateBehaviour
{
    int currentRepetition;
    string lastTrigger = "";

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (currentRepetition > 0)
        {
            currentRepetition--;
        }
        else
        {
            var drawn = Draw(Chance.Shared.NextSingle());
            currentRepetition = Chance.Shared.Next(drawn.repetitionMin, Math.Max(drawn.repetitionMin + 1, drawn.repetitionMax));
            lastTrigger = drawn.trigger;
        }

        animator.SetTrigger(lastTrigger);
    }

    /// <summary>The entry that a number from 0 to 1 falls on.</summary>
    public TriggerProbability Draw(float value)
    {
        var sum = 0f;
        foreach (var entry in triggerProbabilityList)
            if ((sum += entry.probability) > value)
                return entry;
        return triggerProbabilityList[^1];
    }
}
