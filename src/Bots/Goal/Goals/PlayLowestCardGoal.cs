using GOAI.Core;

namespace GOAI.Bots.Goals;

/// <summary>Tips the scale between otherwise equal cards towards the one with fewer points.</summary>
public sealed class PlayLowestCardGoal : PlayGoal
{
    public override string Name => "PlayRandomCard";

    public override float GetWeight(Context context) => 0.000001f;

    public override float Evaluate(Card card, Context context) => 1f - context.CardScore(card) / 21f;
}
