/*
 * Gives a card the partner's chance to win as its score, if that is at least 0.7 and not below the
 * card's own chance.
 */
using GOAI.Core;

namespace GOAI.Bots.Goals;

/// <summary>Leave the trick to the partner whose card holds it better than ours would.</summary>
public sealed class SupportPartnerControlGoal : PlayGoal
{
    const float PartnerWinProbabilityThreshold = 0.7f;
    const int HighValueCardThreshold = 11;

    public override string Name => "SupportPartnerControl";

    /// <summary>
    /// In the first two seats the partner hasn't played yet, so there is no card to support.
    /// </summary>
    public override float GetWeight(Context context) => context.Position < 2 ? 0f : context.ByRole(0.7f, 0.4f);

    public override float Evaluate(Card card, Context context)
    {
        var partnerWins = context.PartnerWinProbability();
        if (partnerWins < PartnerWinProbabilityThreshold || partnerWins < context.EstimateWinProbability(card))
            return 0f;
        return context.CardScore(card) < HighValueCardThreshold ? partnerWins : 0f;
    }
}
