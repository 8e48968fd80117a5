/*
 * Scores a card by its chance to win, or very low once the partner's chance exceeds 0.65; the
 * weight grows towards the last seat.
 */
using GOAI.Core;

namespace GOAI.Bots.Goals;

/// <summary>Win the trick, unless the partner most likely does.</summary>
public sealed class WinTrickGoal : PlayGoal
{
    const float PartnerWinProbabilityThreshold = 0.65f;

    public override string Name => "WinTrick";

    public override float GetWeight(Context context) => context.ByPosition(0.5f, 0.6f, 1f, 1.2f);

    public override float Evaluate(Card card, Context context) =>
        context.PartnerWinProbability() > PartnerWinProbabilityThreshold
            ? ScoreHelper.VeryLow
            : context.EstimateWinProbability(card);
}
