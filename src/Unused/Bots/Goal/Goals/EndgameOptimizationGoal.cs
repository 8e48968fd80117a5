/*
 * Rates cards by how many are left in play, with steps at twelve, eight and four cards. GetWeight
 * raises the goal's say at each step, and Evaluate returns a neutral Medium until the first one is
 * reached. After that it reads the card count and the win probability once and hands them to
 * helpers for points, trumps, aces and tens, and the role. Their results are simply added to
 * Medium, with an extra term for the last trick, and the sum is limited at the end.
 */
using GOAI.Core;
using Harbinet.Foundation;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>Once twelve cards are left: cash points, time the last trumps and take the last trick.</summary>
public sealed class EndgameOptimizationGoal : PlayGoal
{
    /// <summary>
    /// The three thresholds count cards over all hands, not tricks, and must stay in falling order
    /// because the switch in GetWeight tests them from the top.
    /// </summary>
    const int ENDGAME_CARDS_THRESHOLD = 12;
    const int FINAL_TRICKS_THRESHOLD = 8;
    const int LAST_TRICK_THRESHOLD = 4;
    const float ENDGAME_BASE_WEIGHT = 0.9f;
    const float FINAL_TRICKS_WEIGHT = 1f;
    const float DIX_DE_DER_BONUS = 0.4f;
    const float POINT_MAXIMIZATION_BONUS = 0.3f;
    const float TRUMP_TIMING_BONUS = 0.25f;
    const float MASTER_CARD_BONUS = 0.2f;
    const float CONTRACT_SECURITY_BONUS = 0.35f;

    static readonly ILogger Log = LogManager.GetLogger<EndgameOptimizationGoal>();

    public override string Name => "EndgameOptimization";

    /// <summary>
    /// Thirteen cards or more give 0.1, nine to twelve 0.9, five to eight 0.95, and four or fewer
    /// 1.
    /// </summary>
    public override float GetWeight(Context context) => context.CalculateTotalCardsRemaining() switch
    {
        > ENDGAME_CARDS_THRESHOLD => 0.1f,
        > FINAL_TRICKS_THRESHOLD => ENDGAME_BASE_WEIGHT,
        > LAST_TRICK_THRESHOLD => 0.95f,
        _ => FINAL_TRICKS_WEIGHT,
    };

    public override float Evaluate(Card card, Context context)
    {
        var remaining = context.CalculateTotalCardsRemaining();
        if (remaining > ENDGAME_CARDS_THRESHOLD)
            return ScoreHelper.Medium;

        var wins = context.EstimateWinProbability(card);
        var score = ScoreHelper.Medium
            + AnalyzeEndgamePointMaximization(card, context, remaining, wins)
            + AnalyzeEndgameTrumpTiming(card, context, remaining, wins)
            + AnalyzeMasterCardTiming(card, context, remaining);
        if (remaining <= LAST_TRICK_THRESHOLD)
            score += AnalyzeLastTrickOptimization(card, context, wins);
        score += AnalyzeEndgameContractSecurity(card, context, wins);

        // The logged score is the sum before ScoreHelper.Limit, so it can differ from the value
        // returned.
        if (remaining <= FINAL_TRICKS_THRESHOLD)
            Log.Info("EndgameOptimization: Card {0}{1} scored {2:F3} (cards remaining: {3})", card.Suit, (int)card.Rank, score, remaining);
        return ScoreHelper.Limit(score);
    }

    /// <summary>
    /// Points count in full only above a win chance of 0.6. A 10-point card with eight cards left
    /// gets 10/20 * 0.3 + 10/20 * 0.2 = 0.25. A card over 9 points that will probably lose (below
    /// 0.3) costs 0.09, and chances in between give 0.
    /// </summary>
    static float AnalyzeEndgamePointMaximization(Card card, Context context, int remaining, float wins)
    {
        var points = context.CardScore(card);
        if (points < 1)
            return 0f;
        if (wins <= 0.6f)
            return wins < 0.3f && points > 9 ? -0.3f * POINT_MAXIMIZATION_BONUS : 0f;
        return points / 20f * POINT_MAXIMIZATION_BONUS
            + (points >= 15 ? 0.5f * POINT_MAXIMIZATION_BONUS : 0f)
            + (remaining <= FINAL_TRICKS_THRESHOLD ? points / 20f * 0.2f : 0f);
    }

    static float AnalyzeEndgameTrumpTiming(Card card, Context context, int remaining, float wins) =>
        context.CardIsTrump(card)
            ? AnalyzeTrumpUsageTiming(context, remaining, wins)
            : AnalyzeTrumpPreservationInEndgame(context, wins);

    /// <summary>
    /// Opponents without trumps are tested first, and then the win chance no longer matters: 0.25,
    /// or 0.375 in the final tricks. Otherwise a lone trump earns 0.175 only if it wins with more
    /// than 0.8.
    /// </summary>
    static float AnalyzeTrumpUsageTiming(Context context, int remaining, float wins)
    {
        if (context.AreOpponentsLikelyOutOfTrumps())
            return remaining <= FINAL_TRICKS_THRESHOLD ? TRUMP_TIMING_BONUS * 1.5f : TRUMP_TIMING_BONUS;
        return context.GetTrumpCardCount() switch
        {
            0 => 0f,
            1 => wins > 0.8f ? TRUMP_TIMING_BONUS * 0.7f : 0f,
            _ => TRUMP_TIMING_BONUS * 0.3f,
        };
    }

    /// <summary>
    /// Rewards a plain card that should win without spending a trump, and more so when trumps are
    /// short: 0.225 with fewer than three, else 0.15.
    /// </summary>
    static float AnalyzeTrumpPreservationInEndgame(Context context, float wins) =>
        wins <= 0.6f ? 0f
        : context.GetTrumpCardCount() < 3 ? TRUMP_TIMING_BONUS * 0.9f
        : TRUMP_TIMING_BONUS * 0.6f;

    /// <summary>
    /// Concerns plain aces and tens only. An opponent likely to hold the suit's master cards turns
    /// the bonus into a penalty of 0.06.
    /// </summary>
    static float AnalyzeMasterCardTiming(Card card, Context context, int remaining)
    {
        if (card.Rank is not (CardRank.Ace or CardRank.Ten) || context.CardIsTrump(card))
            return 0f;
        if (context.DoOpponentsLikelyHaveMasterCards(card.Suit))
            return -0.3f * MASTER_CARD_BONUS;
        return remaining <= FINAL_TRICKS_THRESHOLD ? MASTER_CARD_BONUS * 1.5f : MASTER_CARD_BONUS;
    }

    /// <summary>
    /// Reached only with four cards or fewer left. A likely winner gets 0.4, or 0.6 with more than
    /// 9 points, and a likely loser with more than 4 points loses 0.16.
    /// </summary>
    static float AnalyzeLastTrickOptimization(Card card, Context context, float wins) => wins switch
    {
        > 0.7f => context.CardScore(card) > 9 ? DIX_DE_DER_BONUS * 1.5f : DIX_DE_DER_BONUS,
        < 0.3f => context.CardScore(card) > 4 ? DIX_DE_DER_BONUS * -0.4f : 0f,
        _ => 0f,
    };

    static float AnalyzeEndgameContractSecurity(Card card, Context context, float wins) => context.Role == Role.Attack
        ? AnalyzeContractSecurityPlay(card, context, wins)
        : AnalyzeDefenseEndgamePlay(card, context, wins);

    static float AnalyzeContractSecurityPlay(Card card, Context context, float wins) =>
        wins <= 0.7f ? 0f
        : context.CardScore(card) > 9 ? CONTRACT_SECURITY_BONUS * 1.4f
        : CONTRACT_SECURITY_BONUS;

    /// <summary>
    /// Above 0.6 the defender is paid for bringing points home, at 0.385 against 0.28. Below that
    /// the preference turns round, and only cards under 6 points get 0.07.
    /// </summary>
    static float AnalyzeDefenseEndgamePlay(Card card, Context context, float wins) => wins > 0.6f
        ? CONTRACT_SECURITY_BONUS * (context.CardScore(card) > 4 ? 1.1f : 0.8f)
        : CONTRACT_SECURITY_BONUS * (context.CardScore(card) < 6 ? 0.2f : 0f);
}
