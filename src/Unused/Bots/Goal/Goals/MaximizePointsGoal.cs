/*
 * Favours cards with points when the hand can probably win the trick and the partner probably
 * won't. GetWeight looks only at role, seat and the points at stake, so the goal can carry weight
 * while ShouldMaximizePoints still sends the cards to VeryLow. Once that test passes, each card is
 * judged by its own win chance and then by its points.
 */
using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>Cash cards with points while they are likely to win the trick.</summary>
public sealed class MaximizePointsGoal : PlayGoal
{
    const float HighWinProbabilityThreshold = 0.6f;
    const float PartnerWinProbabilityThreshold = 0.7f;
    const float MaxPointValue = 20f;
    const float PointValueWeight = 0.4f;
    const float TrickValueMultiplier = 0.1f;

    public override string Name => "MaximizePoints";

    public override float GetWeight(Context context) => context.HasNonTrumpCards()
        ? context.ByRole(0.7f, 0.6f) * context.ByPosition(0.4f, 0.6f, 0.8f, 1f) * GetTrickValueMultiplier(context)
        : 0f;

    public override float Evaluate(Card card, Context context) => ShouldMaximizePoints(context)
        ? CalculatePointMaximizationScore(card, context)
        : ScoreHelper.VeryLow;

    /// <summary>
    /// A trick worth 5 gives 1.5. From 10 points on the factor stays at 2.
    /// </summary>
    static float GetTrickValueMultiplier(Context context) =>
        Math.Clamp(1f + TrickValueMultiplier * context.CalculateTrickValue(), 1f, 2f);

    static bool ShouldMaximizePoints(Context context) =>
        context.PartnerWinProbability() <= PartnerWinProbabilityThreshold
        && context.GetBestWinProbability() >= HighWinProbabilityThreshold;

    /// <summary>
    /// A card below 0.6 stays neutral whatever it is worth. A sure 9-point card gets Medium + 0.4 *
    /// 9 / 20 = Medium + 0.18, and another 0.2 if its chance is above 0.8.
    /// </summary>
    static float CalculatePointMaximizationScore(Card card, Context context)
    {
        var wins = context.EstimateWinProbability(card);
        if (wins < HighWinProbabilityThreshold)
            return ScoreHelper.Medium;
        var points = context.CardScore(card);
        var score = points switch
        {
            > 14 => ScoreHelper.High,
            >= 10 => ScoreHelper.MediumHigh,
            _ => ScoreHelper.Medium + PointValueWeight * points / MaxPointValue,
        };
        return ScoreHelper.Limit(wins > 0.8f ? score + 0.2f : score);
    }
}
