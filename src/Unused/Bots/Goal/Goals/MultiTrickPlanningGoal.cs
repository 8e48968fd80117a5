/*
 * Builds a card's score from weighted parts, cheapest view first: the current trick, suit length,
 * trumps, the partner, and last a simulated run of the trick. Evaluate starts a stopwatch for each
 * card, and AnalyzeMultiTrickSequence looks at it before each further part, leaving out those that
 * come too late. Because of that, the score of one card can vary with the speed of the machine.
 * Errors are logged and turned into neutral values, so a failed analysis doesn't stop the choice
 * of a card.
 */
using GOAI.Core;
using Harbinet.Foundation;
using Harbinet.Zivazo.Core.DataModel;
using TimeProvider = System.TimeProvider;

namespace GOAI.Bots.Goals;

/// <summary>
/// Looks past the card itself: what it does for a suit, for the trumps and for the partner, and how the trick
/// would go if the others played their likeliest cards. It stops adding to its answer when its time is up.
/// </summary>
public sealed class MultiTrickPlanningGoal(TimeProvider clock) : PlayGoal
{
    /// <summary>
    /// Both limits apply to one card, since Evaluate starts a new stopwatch each time. A whole hand
    /// may take several times as long.
    /// </summary>
    const int TIME_LIMIT_MS = 1000;
    const int LookaheadTimeLimitMs = 500;
    const float EarlyGameMultiplier = 1.3f;
    const int EarlyGameTrickThreshold = 4;
    const float SuitEstablishmentBonus = 0.25f;
    const float TrumpTimingBonus = 0.2f;
    const float PartnershipCoordinationBonus = 0.2f;

    static readonly ILogger Log = LogManager.GetLogger<MultiTrickPlanningGoal>();

    public MultiTrickPlanningGoal() : this(TimeProvider.System)
    {
    }

    public override string Name => "MultiTrickPlanning";

    /// <summary>
    /// The order of the tests matters: an empty hand gives 0, and fewer than eight cards in play
    /// give a token 0.1 because there is little left to plan. An attacker leading early starts from
    /// 0.6 * 1.3 * 1 = 0.78 before urgency.
    /// </summary>
    public override float GetWeight(Context context)
    {
        if (context.ValidCards.Count == 0)
            return 0f;
        if (EstimateTricksRemaining(context) < 2)
            return 0.1f;
        return context.ByRole(0.6f, 0.5f)
            * (context.IsEarlyGame(EarlyGameTrickThreshold) ? EarlyGameMultiplier : 0.8f)
            * context.ByPosition(1f, 0.9f, 0.8f, 0.7f)
            * GetContractUrgencyMultiplier(context);
    }

    public override float Evaluate(Card card, Context context)
    {
        var stopwatch = new Stopwatch(clock);
        try
        {
            return ScoreHelper.Limit(AnalyzeMultiTrickSequence(card, context, stopwatch));
        }
        catch (Exception exception)
        {
            Log.Warning("MultiTrickPlanning error for card {0}{1}: {2}", card.Suit, (int)card.Rank, exception.Message);
            return ScoreHelper.Medium;
        }
    }

    /// <summary>
    /// Whole-number division drops an unfinished trick: seven cards left count as one trick. The
    /// result also goes to TrickSimulation.Score.
    /// </summary>
    internal static int EstimateTricksRemaining(Context context) => context.CalculateTotalCardsRemaining() / 4;

    static float GetContractUrgencyMultiplier(Context context) =>
        context.Role == Role.Attack && context.IsLateGame(EarlyGameTrickThreshold) ? 1.2f : 1f;

    /// <summary>
    /// The clock is read between the parts only, so these checks don't interrupt a part that is
    /// already running. The lookahead has the shorter limit of 500 ms and gets the stopwatch itself
    /// so that it can watch the time.
    /// </summary>
    static float AnalyzeMultiTrickSequence(Card card, Context context, Stopwatch stopwatch)
    {
        if (stopwatch.ElapsedMilliseconds > TIME_LIMIT_MS)
            return ScoreHelper.Medium;

        var score = ScoreHelper.Medium + 0.4f * AnalyzeImmediateTrickOutcome(card, context);
        if (stopwatch.ElapsedMilliseconds < TIME_LIMIT_MS)
            score += 0.25f * AnalyzeSuitEstablishmentSequence(card, context);
        if (stopwatch.ElapsedMilliseconds < TIME_LIMIT_MS)
            score += 0.2f * AnalyzeTrumpTimingSequence(card, context);
        if (stopwatch.ElapsedMilliseconds < TIME_LIMIT_MS)
            score += 0.15f * AnalyzePartnershipCoordination(card, context);
        if (stopwatch.ElapsedMilliseconds < LookaheadTimeLimitMs)
            score += 0.3f * PerformMultiTrickLookahead(card, context, stopwatch);
        return score;
    }

    /// <summary>
    /// The caller multiplies this by 0.4, so a likely winner on lead adds 0.48. A likely loser adds
    /// 0.24, or 0.12 if it gives away more than 5 points.
    /// </summary>
    static float AnalyzeImmediateTrickOutcome(Card card, Context context) => context.EstimateWinProbability(card) switch
    {
        > 0.7f => context.Position == 0 ? 1.2f : 1.3f,
        < 0.3f => context.CardScore(card) > 5 ? 0.3f : 0.6f,
        _ => 0.5f,
    };

    /// <summary>
    /// A card that is likely to be beaten leaves early with VeryLow, before suit length counts.
    /// With five cards in a suit that has hardly been played, early on and with no master cards
    /// against it, the result is 0.25 * 1.5 + 0.25 * 0.2 = 0.425, of which the caller takes a
    /// quarter.
    /// </summary>
    static float AnalyzeSuitEstablishmentSequence(Card card, Context context)
    {
        if (context.CardIsTrump(card))
            return 0f;
        if (!IsSafeToPlayCard(card, context))
            return ScoreHelper.VeryLow;

        var suitCards = context.GetSuitCardCount(card.Suit);
        var priority = GetSuitEstablishmentPriority(suitCards) * SuitEstablishmentBonus;
        if (suitCards >= 3 && HasSuitBeenPlayedMultipleRounds(card.Suit, context))
            return (IsOptimalAceTiming(card, context) ? 0.5f : 0.3f) + priority * 0.3f;
        if (suitCards >= 4 && !context.DoOpponentsLikelyHaveMasterCards(card.Suit))
            return SuitEstablishmentBonus * (context.IsEarlyGame(EarlyGameTrickThreshold) ? 1.5f : 1f) + priority * 0.2f;
        return 0f;
    }

    static bool IsSafeToPlayCard(Card card, Context context) => !IsLikelyBeaten(card, context, 0.6f);

    public static bool DoOpponentsHaveStrongerCards(Card card, Context context) => IsLikelyBeaten(card, context, 0.5f);

    /// <summary>
    /// Compares points within the card's own suit. A ruff is not considered, and a card of equal
    /// points doesn't count as stronger. The two callers pass different thresholds, so their
    /// answers for one card may differ.
    /// </summary>
    static bool IsLikelyBeaten(Card card, Context context, float threshold) => context.DoOpponentsLikelyHold(
        other => other.Suit == card.Suit && context.CardScore(other) > context.CardScore(card), threshold);

    static bool IsOptimalAceTiming(Card card, Context context) =>
        card.Rank == CardRank.Ace
        && context.GetSuitCardCount(card.Suit) == 1
        && HasSuitBeenPlayedMultipleRounds(card.Suit, context)
        && context.GetPlayedCardsCount(card.Suit) <= 5;

    /// <summary>
    /// Counts cards and not tricks, so three played cards of the suit are enough, even if they fell
    /// in a single trick.
    /// </summary>
    static bool HasSuitBeenPlayedMultipleRounds(SuitType suit, Context context) =>
        context.GetPlayedCardsCount(suit) > 2;

    static float GetSuitEstablishmentPriority(int suitCards) => suitCards switch
    {
        > 4 => 1f,
        4 => 0.8f,
        3 => 0.6f,
        2 => 0.3f,
        _ => 0.1f,
    };

    /// <summary>
    /// A beatable trump from a hand with two trumps gets -0.1 - 0.06 = -0.16 while the opponents
    /// may still have trumps. A plain card that is unlikely to be beaten and wins above 0.6 gets
    /// 0.06 + 0.16 = 0.22.
    /// </summary>
    static float AnalyzeTrumpTimingSequence(Card card, Context context)
    {
        var isSafe = IsSafeToPlayCard(card, context);
        return context.CardIsTrump(card)
            ? (isSafe ? 0f : -0.1f) + AnalyzeOptimalTrumpTiming(context)
            : (isSafe ? TrumpTimingBonus * 0.3f : 0f) + AnalyzeTrumpPreservationBenefit(card, context);
    }

    static float AnalyzeOptimalTrumpTiming(Context context) =>
        context.AreOpponentsLikelyOutOfTrumps() ? TrumpTimingBonus : context.GetTrumpCardCount() switch
        {
            > 3 => TrumpTimingBonus * 0.5f,
            3 => 0f,
            _ => TrumpTimingBonus * -0.3f,
        };

    static float AnalyzeTrumpPreservationBenefit(Card card, Context context) =>
        context.EstimateWinProbability(card) > 0.6f ? TrumpTimingBonus * 0.8f : 0f;

    static float AnalyzePartnershipCoordination(Card card, Context context) => context.CardIsTrump(card)
        ? IsPartnerLikelyToNeedTrumpSupport(context) ? PartnershipCoordinationBonus : 0f
        : CanHelpPartnerEstablishSuit(card.Suit, context) ? PartnershipCoordinationBonus * 0.7f : 0f;

    static bool IsPartnerLikelyToNeedTrumpSupport(Context context) =>
        context.PlainSuits().Any(context.IsPartnerVoidInSuit);

    /// <summary>
    /// The partner must have a chance above 0.3 of holding each of at least three cards of the
    /// suit.
    /// </summary>
    static bool CanHelpPartnerEstablishSuit(SuitType suit, Context context) => context.GameState.allCards.Count(card =>
        card.Suit == suit && context.Inference.GetCardProbability(context.GetPartnerId(), card) > 0.3f) > 2;

    /// <summary>
    /// Catches its own errors so that a failed simulation costs only this part. Left to the catch
    /// in Evaluate, it would replace the whole score with Medium.
    /// </summary>
    static float PerformMultiTrickLookahead(Card card, Context context, Stopwatch stopwatch)
    {
        try
        {
            return TrickSimulation.Score(card, context, EstimateTricksRemaining(context), stopwatch);
        }
        catch (Exception exception)
        {
            Log.Warning("MultiTrickLookahead error: {0}", exception.Message);
            return 0f;
        }
    }

    /// <summary>
    /// Starts running when constructed. Copies keep the same start time, so it can be passed by
    /// value, but a default instance has no clock and would fail when read.
    /// </summary>
    internal readonly struct Stopwatch(TimeProvider clock)
    {
        readonly long _start = clock.GetTimestamp();

        public long ElapsedMilliseconds => (long)clock.GetElapsedTime(_start).TotalMilliseconds;
    }
}
