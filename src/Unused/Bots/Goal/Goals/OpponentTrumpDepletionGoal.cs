/*
 * Acts on evidence from finished tricks that an opponent has no trumps left.
 * CheckIfOpponentsFinishedTrumps gates both entry points: without such a trick the weight is 0 and
 * Evaluate stays at Medium. With one, trumps go to EvaluateTrumpPreservation, which mostly holds
 * them back, and plain cards to EvaluateNonTrumpPlay, which starts at MediumHigh.
 */
using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>Once an opponent has shown out of trumps on our trump lead, save our trumps and cash plain winners.</summary>
public sealed class OpponentTrumpDepletionGoal : PlayGoal
{
    const float TrumpDepletionDetectedMultiplier = 2f;
    const float EarlyGameBonus = 0.3f;
    const float DefensiveRoleMultiplier = 1.2f;
    const float AttackRoleMultiplier = 1f;
    const int EarlyGameTrickThreshold = 4;

    public override string Name => "OpponentTrumpDepletion";

    /// <summary>
    /// The multipliers build up well beyond 1: a defender on lead early in the game reaches 1.2 * 1
    /// * 1.3 * 2 = 3.12.
    /// </summary>
    public override float GetWeight(Context context) => context.HasTrumpCards() && CheckIfOpponentsFinishedTrumps(context)
        ? context.ByRole(AttackRoleMultiplier, DefensiveRoleMultiplier) * context.ByPosition(1f, 0.9f, 0.8f, 0.7f)
            * (context.IsEarlyGame(EarlyGameTrickThreshold) ? 1f + EarlyGameBonus : 1f) * TrumpDepletionDetectedMultiplier
        : 0f;

    public override float Evaluate(Card card, Context context)
    {
        if (!CheckIfOpponentsFinishedTrumps(context))
            return ScoreHelper.Medium;
        return context.CardIsTrump(card) ? EvaluateTrumpPreservation(card, context) : EvaluateNonTrumpPlay(card, context);
    }

    /// <summary>
    /// One complete trick led with a trump by our side is enough, and so is one opponent who didn't
    /// follow. It doesn't show that both are out.
    /// </summary>
    static bool CheckIfOpponentsFinishedTrumps(Context context) => context.GameState.gameTricks.Exists(trick =>
        trick.Discards.Count == 4
        && context.IsOurTeammate(trick.Discards[0].PlayerID)
        && context.CardIsTrump(trick.Discards[0].card!)
        && trick.Discards.Exists(discard => !context.IsOurTeammate(discard.PlayerID) && !context.CardIsTrump(discard.card!)));

    /// <summary>
    /// The less a trump is worth keeping, the higher it scores. With a preservation value of 0.5 it
    /// gets 0.6 when a trump is needed and 0.25 when not, with MediumHigh passed as the bound.
    /// </summary>
    static float EvaluateTrumpPreservation(Card card, Context context)
    {
        if (context.EstimateWinProbability(card) > 0.8f)
            return ScoreHelper.MediumLow;
        var expendable = 1f - GetTrumpValue(card, context);
        return ScoreHelper.Limit(
            IsTrumpUsageNecessary(context) ? expendable * 0.2f + 0.5f : expendable * 0.3f + 0.1f, ScoreHelper.MediumHigh);
    }

    static float EvaluateNonTrumpPlay(Card card, Context context)
    {
        var score = context.EstimateWinProbability(card) > 0.7f ? ScoreHelper.High : ScoreHelper.MediumHigh;
        return MathF.Min(context.CardScore(card) >= 10 ? score + 0.1f : score, ScoreHelper.VeryHigh);
    }

    static float GetTrumpValue(Card card, Context context) =>
        context.CardIsTrump(card) ? PreserveTrumpGoal.GetTrumpPreservationValue(card, context) : 0f;

    /// <summary>
    /// A hand of trumps alone leaves no choice. Otherwise being void in the led suit answers no,
    /// and in other cases a trump is needed only if the best plain card wins with less than 0.2.
    /// </summary>
    static bool IsTrumpUsageNecessary(Context context)
    {
        if (!context.HasNonTrumpCards())
            return true;
        var cannotFollow = context.GameState.CurrentSuit is { } ledSuit && context.GetSuitCardCount(ledSuit) == 0;
        return !cannotFollow && context.GetBestWinProbability(card => !context.CardIsTrump(card)) < 0.2f;
    }
}
