using GOAI.Core;

namespace GOAI.Bots.Goals;

/// <summary>Put points on a trick that the partner is almost sure to take.</summary>
public sealed class FeedPartnerWithPointsGoal : PlayGoal
{
    const float PartnerWinProbabilityThreshold = 0.8f;

    public override string Name => "FeedPartnerWithPoints";

    public override float GetWeight(Context context) => context.Position < 2 ? 0f : context.ByRole(0.7f, 0.4f);

    public override float Evaluate(Card card, Context context)
    {
        var partnerWins = context.PartnerWinProbability();
        if (partnerWins < PartnerWinProbabilityThreshold || context.CardScore(card) == 0)
            return 0f;
        // A card that may still take a trick of its own is given away less gladly.
        var hasOtherUse = context.CardFollowsSuit(card) || context.CardIsTrump(card) || card.Rank == CardRank.Ace;
        return hasOtherUse ? partnerWins * 0.5f : partnerWins;
    }
}
