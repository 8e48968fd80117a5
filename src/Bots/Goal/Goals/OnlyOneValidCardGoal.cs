using GOAI.Core;

namespace GOAI.Bots.Goals;

/// <summary>A forced card needs no thought: it is scored alone, and the other goals aren't asked.</summary>
public sealed class OnlyOneValidCardGoal : PlayGoal
{
    const float ForcedCardScore = 1000f;

    public override string Name => "OnlyOneValidCard";

    public override float GetWeight(Context context) => context.ValidCards.Count == 1 ? 1f : 0f;

    public override float Evaluate(Card card, Context context) => ForcedCardScore;

    public override bool ShouldStopEvaluation(Context context) => context.ValidCards.Count == 1;
}
