/*
 * Compares a card with the unseen cards of the led suit, or of its own suit when none is led.
 * AnalyzeRemainingCards gathers those cards, picks the ones with more points and derives from them
 * a yes or no on safety and a risk level. Evaluate uses the yes or no to choose between
 * CalculateSafetyScore and CalculateRiskScore, and the risk level matters only in the second.
 * Strength means points here, so trumps have no special standing.
 */
using GOAI.Core;
using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>Counts the unseen cards of the suit in play that could still take the trick, by points alone.</summary>
public sealed class RemainingCardsAnalysisGoal : PlayGoal
{
    const float LowRiskScore = 0.1f;
    const float SafeScore = 0.6f;
    const float SafetyBonus = 0.3f;
    const float DefensiveRoleMultiplier = 1.1f;
    const float AttackRoleMultiplier = 1f;
    const int HighValueCardThreshold = 10;

    public override string Name => "RemainingCardsAnalysis";

    public override float GetWeight(Context context)
    {
        // Before the first card of the game there is nothing to count. The last seat also ends up
        // with 0, through the position factor.
        if (context.TrickCount == 0 && !HasCardsOnTable(context))
            return 0f;
        return context.ByRole(AttackRoleMultiplier, DefensiveRoleMultiplier) * context.ByPosition(1f, 0.9f, 0.8f, 0f)
            * (HasHighValueCards(context) ? 1.2f : 1f);
    }

    /// <summary>
    /// A card judged unsafe has at least one stronger card against it, so its risk level is Low or
    /// higher.
    /// </summary>
    public override float Evaluate(Card card, Context context)
    {
        var analysis = AnalyzeRemainingCards(card, context);
        return analysis.IsSafeToPlay
            ? CalculateSafetyScore(card, analysis, context)
            : CalculateRiskScore(card, analysis, context);
    }

    static bool HasCardsOnTable(Context context) => context.GameState.CardsOnTable().Count > 0;

    static bool HasHighValueCards(Context context) =>
        context.ValidCards.Exists(card => context.CardScore(card) >= HighValueCardThreshold);

    internal static RemainingCardsAnalysis AnalyzeRemainingCards(Card card, Context context)
    {
        var remaining = CalculateRemainingCards(card, GetEffectiveSuit(card, context), context);
        var points = context.CardScore(card);
        var stronger = remaining.FindAll(other => context.CardScore(other) > points);
        return new RemainingCardsAnalysis(
            DetermineSafety(stronger, context), stronger, remaining, CalculateRiskLevel(points, stronger, context));
    }

    static SuitType GetEffectiveSuit(Card card, Context context) => context.GameState.CurrentSuit ?? card.Suit;

    /// <summary>The player's own cards count as remaining: they too may take the trick from this one.</summary>
    static List<Card> CalculateRemainingCards(Card card, SuitType suit, Context context)
    {
        // The table cards and the card itself are appended to the list that GetAllPlayedCards
        // returns, so that list has to be one this method may change.
        var seen = context.GetAllPlayedCards();
        seen.AddRange(context.GameState.CardsOnTable());
        seen.Add(card);
        return context.GameState.allCards.FindAll(other => other.Suit == suit && !seen.Contains(other));
    }

    static Card? GetTeammateCardOnTable(Context context) => context.GameState.TableCardOf(context.GetPartnerId());

    /// <summary>
    /// Nobody plays after position 3, so stronger unseen cards don't matter there. Elsewhere the
    /// partner's card can cover: with a 4 played and the partner's 10 on the table, an unseen 10 is
    /// harmless but an 11 is not. Without a partner's card, one stronger card is enough to fail.
    /// </summary>
    static bool DetermineSafety(List<Card> stronger, Context context)
    {
        if (context.Position == 3)
            return true;
        var teammateCard = GetTeammateCardOnTable(context);
        return !stronger.Exists(other => teammateCard is null || context.CardScore(other) > context.CardScore(teammateCard));
    }

    /// <summary>
    /// Only cards more than 5 points stronger raise the level above Low. For a 4-point card, two
    /// unseen cards of 10 or more give Medium. Three of them still give Medium, because High is
    /// kept for cards worth at least 10 that are at stake themselves.
    /// </summary>
    static RiskLevel CalculateRiskLevel(int points, List<Card> stronger, Context context)
    {
        if (stronger.Count == 0)
            return RiskLevel.Safe;
        var muchStronger = stronger.Count(other => context.CardScore(other) > points + 5);
        var isValuable = points >= HighValueCardThreshold;
        return muchStronger switch
        {
            >= 3 when isValuable => RiskLevel.High,
            >= 2 => RiskLevel.Medium,
            1 when isValuable => RiskLevel.Medium,
            _ => RiskLevel.Low,
        };
    }

    /// <summary>
    /// A 4-point card with nothing stronger left gets 0.6 + 0.15 = 0.75. One that passed only
    /// thanks to seat or partner stays at 0.6.
    /// </summary>
    static float CalculateSafetyScore(Card card, RemainingCardsAnalysis analysis, Context context) =>
        (context.CardScore(card) >= HighValueCardThreshold ? SafeScore + SafetyBonus : SafeScore)
        + (analysis.StrongerRemainingCards.Count == 0 ? SafetyBonus * 0.5f : 0f);

    /// <summary>
    /// Valuable cards sink further below the veto values because more is lost with them. Following
    /// suit wins back 0.1, except at High risk.
    /// </summary>
    static float CalculateRiskScore(Card card, RemainingCardsAnalysis analysis, Context context)
    {
        var isValuable = context.CardScore(card) >= HighValueCardThreshold;
        var score = analysis.RiskLevel switch
        {
            RiskLevel.Safe => SafeScore,
            RiskLevel.Low => LowRiskScore,
            RiskLevel.Medium => isValuable ? ScoreHelper.WeakVeto - 0.3f : ScoreHelper.WeakVeto,
            _ => isValuable ? ScoreHelper.StrongVeto - 0.2f : ScoreHelper.StrongVeto,
        };
        return analysis.RiskLevel != RiskLevel.High && context.CardFollowsSuit(card) ? score + 0.1f : score;
    }

    internal enum RiskLevel
    {
        Safe = 0,
        Low = 1,
        Medium = 2,
        High = 3,
    }

    /// <summary>
    /// The stronger cards are a subset of the total. Record equality compares the two lists by
    /// reference, so two analyses with equal contents are still unequal.
    /// </summary>
    internal sealed record RemainingCardsAnalysis(
        bool IsSafeToPlay, List<Card> StrongerRemainingCards, List<Card> TotalRemainingCards, RiskLevel RiskLevel);
}
