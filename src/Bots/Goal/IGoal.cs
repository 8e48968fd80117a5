namespace GOAI.Core;

/// <summary>One thing worth striving for: how much it counts now, and how well a choice serves it.</summary>
public interface IGoal<in T>
{
    string Name { get; }

    float GetWeight(Context context);

    float Evaluate(T choice, Context context);

    /// <summary>True when the goals after this one have no say in the current choice.</summary>
    bool ShouldStopEvaluation(Context context);
}

/// <summary>The base of every card-play goal. Goals keep no state, so one instance serves every decision.</summary>
public abstract class PlayGoal : IGoal<Card>
{
    public abstract string Name { get; }

    public abstract float GetWeight(Context context);

    public abstract float Evaluate(Card card, Context context);

    public virtual bool ShouldStopEvaluation(Context context) => false;
}
