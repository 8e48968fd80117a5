/*
 * Scores plain cards by how well they replace a trump, and trumps low unless one is needed to
 * fight for the trick. The weight is 0 when no trump may be played; otherwise it depends on role,
 * seat, stage of the game and number of playable trumps.
 */
using GOAI.Core;

namespace GOAI.Bots.Goals;

/// <summary>Keep trumps, the high ones above all, for when nothing else will do.</summary>
public sealed class PreserveTrumpGoal : PlayGoal
{
    const float EarlyGameMultiplier = 1.2f;
    const float LateGameMultiplier = 0.8f;
    const int EarlyGameTrickThreshold = 3;
    const int LateGameTrickThreshold = 6;
    const float TrumpScarcityBonus = 0.3f;
    const int LowTrumpCountThreshold = 2;

    // By CardRank: the place among the trumps, 1 for the jack.
    static readonly float[] TrumpRankValues = [0.1f, 0.2f, 0.9f, 0.6f, 1f, 0.3f, 0.4f, 0.7f];

    public override string Name => "PreserveTrump";

    /// <summary>
    /// A defender who leads the first trick with two playable trumps gets 0.8 × 1 × 1.2 × 1.3 =
    /// 1.248.
    /// </summary>
    public override float GetWeight(Context context) => context.HasTrumpCards()
        ? context.ByRole(0.7f, 0.8f) * context.ByPosition(1f, 0.8f, 0.6f, 0.4f)
            * GetGamePhaseMultiplier(context) * GetTrumpScarcityMultiplier(context)
        : 0f;

    public override float Evaluate(Card card, Context context) =>
        context.CardIsTrump(card) ? EvaluateTrumpCard(card, context) : EvaluateNonTrumpCard(card, context);

    /// <summary>
    /// The factor is 1.2 for trick counts 0 to 2, 1 for 3 to 6 and 0.8 from 7 on.
    /// </summary>
    static float GetGamePhaseMultiplier(Context context) =>
        context.IsEarlyGame(EarlyGameTrickThreshold) ? EarlyGameMultiplier
        : context.TrickCount > LateGameTrickThreshold ? LateGameMultiplier
        : 1f;

    static float GetTrumpScarcityMultiplier(Context context) =>
        context.GetTrumpCardCount() <= LowTrumpCountThreshold ? 1f + TrumpScarcityBonus : 1f;

    /// <summary>
    /// When a trump is needed, the cheap one scores better: 0 points and rank value 0.1 give 1 -
    /// 0.05 = 0.95 before the limit, 20 points and rank value 1 give 0.
    /// </summary>
    static float EvaluateTrumpCard(Card card, Context context) => IsTrumpUsageNecessary(context)
        ? ScoreHelper.Limit(1f - GetTrumpPreservationValue(card, context), ScoreHelper.High)
        : ScoreHelper.Low;

    /// <summary>What a trump is worth keeping for: its points and its place among the trumps.</summary>
    internal static float GetTrumpPreservationValue(Card trump, Context context) =>
        (context.CardScore(trump) / 20f + GetTrumpRankValue(trump)) * 0.5f;

    static float GetTrumpRankValue(Card trump) => TrumpRankValues[(int)trump.Rank];

    static float EvaluateNonTrumpCard(Card card, Context context) => AnalyzeNonTrumpEffectiveness(card, context) switch
    {
        > 0.6f => ScoreHelper.VeryHigh,
        > 0.3f => ScoreHelper.High,
        _ => ScoreHelper.MediumHigh,
    };

    /// <summary>How well the card does compared with the best trump that could be played instead.</summary>
    static float AnalyzeNonTrumpEffectiveness(Card card, Context context)
    {
        var wins = context.EstimateWinProbability(card);
        // The floor of 0.1 avoids a division by zero when no trump can win. A chance of 0.2
        // against a best trump of 0.5 gives 0.4, which scores High.
        return context.HasTrumpCards()
            ? Math.Clamp(wins / MathF.Max(0.1f, context.GetBestWinProbability(context.CardIsTrump)), 0f, 1f)
            : wins;
    }

    static bool IsTrumpUsageNecessary(Context context)
    {
        // With no valid card of the led suit, a trump is called for unless the partner's chance is
        // 0.7 or more.
        if (context.GameState.CurrentSuit is { } ledSuit && context.GetSuitCardCount(ledSuit) == 0)
            return context.PartnerWinProbability() < 0.7f;
        return !context.HasNonTrumpCards() || context.GetBestWinProbability(card => !context.CardIsTrump(card)) < 0.3f;
    }
}
