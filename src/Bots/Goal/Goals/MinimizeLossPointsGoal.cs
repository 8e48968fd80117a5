/*
 * Favours cards that give away few points, provided that neither the partner nor a valid card of
 * ours is likely to take the trick. Otherwise the cards share one medium score, which leaves their
 * ranking to the other goals.
 */
using GOAI.Core;

namespace GOAI.Bots.Goals;

/// <summary>When the trick is as good as lost, lose few points with it.</summary>
public sealed class MinimizeLossPointsGoal : PlayGoal
{
    const float LowWinProbabilityThreshold = 0.3f;
    const float PartnerWinProbabilityThreshold = 0.7f;
    const int HighValueCardThreshold = 10;
    const float TrickValueMultiplier = 0.1f;
    const float MaxPointValue = 20f;

    public override string Name => "MinimizeLossPoints";

    /// <summary>
    /// The points on the table raise the weight up to double, reached at 10 points. A defender who
    /// plays last on 12 points gets 0.7 × 1 × 2 = 1.4.
    /// </summary>
    public override float GetWeight(Context context) => context.ValidCards.Count == 0
        ? 0f
        : context.ByRole(0.6f, 0.7f) * context.ByPosition(0.3f, 0.5f, 0.8f, 1f)
            * Math.Clamp(1f + TrickValueMultiplier * context.CalculateTrickValue(), 1f, 2f);

    public override float Evaluate(Card card, Context context) => ShouldMinimizeLoss(context)
        ? ScoreHelper.Limit(CalculateLossMinimizationScore(card, context))
        : ScoreHelper.Medium;

    static bool ShouldMinimizeLoss(Context context) =>
        context.PartnerWinProbability() <= PartnerWinProbabilityThreshold
        && context.GetBestWinProbability() <= LowWinProbabilityThreshold;

    static float CalculateLossMinimizationScore(Card card, Context context)
    {
        var points = context.CardScore(card);
        // Between the two extremes the score falls as points rise: a card of 4 points gets Medium
        // + 0.4 × (1 - 4 / 20) = Medium + 0.32.
        var score = points >= HighValueCardThreshold ? ScoreHelper.Low
            : points == 0 ? ScoreHelper.High
            : ScoreHelper.Medium + 0.4f * (1f - points / MaxPointValue);
        return MustFollowSuit(card, context) ? AdjustForMandatoryPlay(score, card, context) : score;
    }

    static bool MustFollowSuit(Card card, Context context) => context.CardFollowsSuit(card);

    /// <summary>Among several cards that follow suit, the cheapest is the one to give.</summary>
    static float AdjustForMandatoryPlay(float score, Card card, Context context)
    {
        var followers = context.ValidCards.FindAll(context.CardFollowsSuit);
        // MinBy returns the first of equally cheap cards, so a tie gives the bonus to one card
        // alone; a lone follower gets none.
        return followers.Count > 1 && followers.MinBy(context.CardScore) == card
            ? MathF.Min(score + 0.2f, ScoreHelper.VeryHigh)
            : score;
    }
}
