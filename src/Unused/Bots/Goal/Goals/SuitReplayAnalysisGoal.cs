/*
 * Looks for plain suits of which at least three cards have gone and the player still holds one,
 * and judges whether to play them again. GetWeight switches the goal off when no such suit exists
 * and favours the player who leads. For a single card, Evaluate has AnalyzeSuitReplayOpportunity
 * collect the facts about its suit and then has CalculateReplayScore turn them into a base value,
 * a bonus for length and a penalty for higher cards still out.
 */
using GOAI.Core;
using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>Judges whether to lead once more in a plain suit that has been played several times.</summary>
public sealed class SuitReplayAnalysisGoal : PlayGoal
{
    const float FirstPlayerMultiplier = 1f;
    const float NonFirstPlayerMultiplier = 0.3f;
    const float DefensiveRoleMultiplier = 1.1f;
    const float AttackRoleMultiplier = 1f;
    const float EarlyGameBonus = 0.2f;
    const int EarlyGameTrickThreshold = 4;
    const int MinPlayedCardsForAnalysis = 3;
    const int MaxPlayedCardsForFirstRound = 6;

    public override string Name => "SuitReplayAnalysis";

    public override float GetWeight(Context context)
    {
        if (context.TrickCount == 0 || !HasViableSuitReplayOpportunities(context))
            return 0f;
        // The first seat keeps full weight and the other three keep 0.3. Defending from a later
        // seat early in the game gives 1.2 * 0.3 * 1.1 = 0.396.
        var byPosition = context.ByPosition(
            FirstPlayerMultiplier, NonFirstPlayerMultiplier, NonFirstPlayerMultiplier, NonFirstPlayerMultiplier);
        return (context.IsEarlyGame(EarlyGameTrickThreshold) ? 1f + EarlyGameBonus : 1f)
            * (byPosition * context.ByRole(AttackRoleMultiplier, DefensiveRoleMultiplier));
    }

    public override float Evaluate(Card card, Context context)
    {
        if (context.CardIsTrump(card))
            return ScoreHelper.Medium;
        var analysis = AnalyzeSuitReplayOpportunity(card, context);
        return analysis.IsViableReplay ? CalculateReplayScore(card, analysis, context) : ScoreHelper.Medium;
    }

    static bool HasViableSuitReplayOpportunities(Context context)
    {
        // The counters are indexed by the numeric value of the suit, so they depend on the order
        // of SuitType.
        var played = context.CalculatePlayedCardsCounters();
        return context.PlainSuits().Any(suit => played[(int)suit] >= MinPlayedCardsForAnalysis && HasCardsInSuit(suit, context));
    }

    static bool HasCardsInSuit(SuitType suit, Context context) => context.GetSuitCardCount(suit) > 0;

    static List<Card> GetCardsInSuit(SuitType suit, Context context) =>
        context.ValidCards.FindAll(card => card.Suit == suit);

    internal static SuitReplayAnalysis AnalyzeSuitReplayOpportunity(Card card, Context context)
    {
        var played = context.GetPlayedCardsCount(card.Suit);
        var inHand = context.GetSuitCardCount(card.Suit);
        // The default value has IsViableReplay false, which Evaluate turns into a neutral Medium.
        // Its other fields are then zero or false and say nothing about the suit.
        if (context.CardIsTrump(card) || played < MinPlayedCardsForAnalysis || inHand == 0)
            return default;
        var aceWasPlayed = context.HasAceBeenPlayed(card.Suit);
        return new SuitReplayAnalysis(
            IsViableReplay: true,
            IsFirstRoundReplay: played < MaxPlayedCardsForFirstRound && inHand == 1 && aceWasPlayed,
            PlayedCardsInSuit: played,
            CardsInHandOfSuit: inHand,
            AceWasPlayed: aceWasPlayed);
    }

    static float CalculateReplayScore(Card card, SuitReplayAnalysis analysis, Context context) => ScoreHelper.Limit(
        BaseValue(card, analysis, context) + GetSuitLengthBonus(analysis.CardsInHandOfSuit) - GetSafetyPenalty(card, context));

    /// <summary>
    /// The cases are tried in order: a last card that counts as a first-round replay rates High
    /// even if it is a ten. After that, aces and tens are held back with Low.
    /// </summary>
    static float BaseValue(Card card, SuitReplayAnalysis analysis, Context context)
    {
        if (analysis.IsFirstRoundReplay)
            return ScoreHelper.High;
        if (IsMaster(card))
            return ScoreHelper.Low;
        // MinBy returns the first of equal cards, so among several worthless cards just the first
        // in ValidCards gets MediumHigh and the others get Medium.
        var cheapest = GetCardsInSuit(card.Suit, context).Where(other => !IsMaster(other)).MinBy(context.CardScore);
        return cheapest == card ? ScoreHelper.MediumHigh : ScoreHelper.Medium;
    }

    static bool IsMaster(Card card) => card.Rank is CardRank.Ace or CardRank.Ten;

    /// <summary>
    /// Three cards in hand add 0.05 * 2 = 0.10; from five cards on the bonus stays at 0.20.
    /// </summary>
    static float GetSuitLengthBonus(int cardsInHand) => 0.05f * Math.Clamp(cardsInHand - 1, 0, 4);

    /// <summary>A little less for each higher card of the suit that is still out, the player's own included.</summary>
    static float GetSafetyPenalty(Card card, Context context)
    {
        // Cards on the table are counted as seen too, so that a higher card already in the current
        // trick costs nothing. Higher means strictly more points: three such cards unseen take off
        // 0.06, and cards of equal points are ignored.
        var seen = context.GetAllPlayedCards();
        seen.AddRange(context.GameState.CardsOnTable());
        return 0.02f * context.GameState.allCards.Count(other =>
            other.Suit == card.Suit && context.CardScore(other) > context.CardScore(card) && !seen.Contains(other));
    }

    internal readonly record struct SuitReplayAnalysis(
        bool IsViableReplay, bool IsFirstRoundReplay, int PlayedCardsInSuit, int CardsInHandOfSuit, bool AceWasPlayed);
}
