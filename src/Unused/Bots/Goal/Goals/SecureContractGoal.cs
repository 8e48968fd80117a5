/*
 * Rates cards for the side that holds the contract, pressing for tricks until an estimate of
 * progress says the contract is close enough. GetWeight decides how much the goal counts in the
 * current position and Evaluate rates a single card. Both rest on EstimateContractProgress and the
 * same two thresholds, so changing that formula or a threshold moves the weight and the card
 * scores together. Nothing is kept between calls; the state is read from the context.
 */
using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>On the taker's side, win tricks while the contract is in doubt.</summary>
public sealed class SecureContractGoal : PlayGoal
{
    const float ContractSecurityThreshold = 0.8f;
    const float ContractDangerThreshold = 0.6f;
    const float TrumpConservationBonus = 0.2f;
    const float TrickWinBonus = 0.3f;
    const float MinTricksForSecurity = 6f;

    public override string Name => "SecureContract";

    public override float GetWeight(Context context) => context.ValidCards.Count > 0 && DoesTeamHaveContract(context)
        ? context.ByRole(0.533f, 0.2666f) * context.ByPosition(1f, 0.9f, 0.8f, 0.7f) * GetContractSecurityMultiplier(context)
        : 0f;

    public override float Evaluate(Card card, Context context)
    {
        if (!DoesTeamHaveContract(context))
            return ScoreHelper.Medium;

        var wins = context.EstimateWinProbability(card);
        var score = (wins > 0.7f ? 0.8f : ScoreHelper.Medium) + (context.CardIsTrump(card)
            ? EvaluateTrumpUsageForContract(card, context)
            : EvaluateNonTrumpUsageForContract(card, wins, context));

        // Progress above 0.8 drops the score built so far and rates the card Medium. Below 0.6 a
        // likely winner gains 0.3: a plain card with wins at 0.75 has 0.8 + 0.3 and reaches 1.4
        // before Limit.
        var progress = EstimateContractProgress(context);
        if (progress > ContractSecurityThreshold)
            return ScoreHelper.Medium;
        return ScoreHelper.Limit(progress < ContractDangerThreshold && wins > 0.6f ? score + TrickWinBonus : score);
    }

    static bool DoesTeamHaveContract(Context context) =>
        context.GameState.contract is { } contract && context.IsOurTeammate(contract.Subscriber);

    static float GetContractSecurityMultiplier(Context context) => EstimateContractProgress(context) switch
    {
        < ContractDangerThreshold => 1.5f,
        < ContractSecurityThreshold => 1.2f,
        _ => 0.8f,
    };

    /// <summary>
    /// Tricks played carry 30% and tricks won by the side 70%, with six won as the full mark. Four
    /// played and three won give 0.15 + 0.35 = 0.5, so the multiplier is 1.5. MinTricksForSecurity
    /// is a float so that the division keeps its fraction.
    /// </summary>
    static float EstimateContractProgress(Context context) =>
        context.TrickCount * 0.125f * 0.3f + EstimateTeamTricksWon(context) / MinTricksForSecurity * 0.7f;

    static int EstimateTeamTricksWon(Context context) => context.GameState.gameTricks
        .Count(trick => context.GetTrickWinner(trick) is { } winner && context.IsOurTeammate(winner));

    /// <summary>
    /// A trump costs 0.2 when the partner is at least even to win the trick; otherwise cheap trumps
    /// are preferred and one scoring above 10 adds nothing.
    /// </summary>
    static float EvaluateTrumpUsageForContract(Card card, Context context) =>
        context.PartnerWinProbability() >= 0.5f ? -TrumpConservationBonus : context.CardScore(card) switch
        {
            <= 4 => TrumpConservationBonus,
            <= 10 => TrumpConservationBonus * 0.5f,
            _ => 0f,
        };

    /// <summary>
    /// A card scoring 10 or more with little chance to win ends at 0.1 - 0.2 = -0.1.
    /// </summary>
    static float EvaluateNonTrumpUsageForContract(Card card, float wins, Context context) =>
        (wins > 0.6f ? 0.3f : 0.1f) - (wins < 0.3f && context.CardScore(card) >= 10 ? 0.2f : 0f);
}
