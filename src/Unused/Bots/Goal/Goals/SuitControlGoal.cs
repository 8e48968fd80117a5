/*
 * Favours leading out of plain suits held at least three long, so that the suit can be worked
 * while its top cards are not expected against the player. GetWeight asks whether such a suit
 * exists and scales the goal by role, seat, stage of the game and share of honours. Evaluate
 * rejects trumps and short suits, then adds up length, honours, cheapness and a penalty for
 * masters the opponents probably hold.
 */
using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>Play from a long plain suit with honours, low cards first, when its ace and ten aren't against us.</summary>
public sealed class SuitControlGoal : PlayGoal
{
    const int MinCardsForSuitControl = 3;
    const float EarlyGameBonus = 0.2f;
    const int EarlyGameTrickThreshold = 3;
    const float InverseValueWeight = 0.3f;
    const float SuitStrengthMultiplier = 0.2f;
    const float SafetyPenalty = 0.3f;
    const float MissingHonourThreshold = 0.5f;

    public override string Name => "SuitControl";

    /// <summary>
    /// One long suit of four cards with two honours gives a strength multiplier of 1 + 0.3 * 0.5 =
    /// 1.15; several long suits are averaged.
    /// </summary>
    public override float GetWeight(Context context) => HasSuitsWithMultipleCards(context)
        ? context.ByRole(0.8f, 0.7f) * context.ByPosition(1f, 0.9f, 0.7f, 0.5f)
            * (context.IsEarlyGame(EarlyGameTrickThreshold) ? 1.2f : 0.8f) * GetSuitStrengthMultiplier(context)
        : 0f;

    public override float Evaluate(Card card, Context context)
    {
        var suitCards = context.GetSuitCardCount(card.Suit);
        if (context.CardIsTrump(card) || suitCards < MinCardsForSuitControl)
            return ScoreHelper.VeryLow;
        var score = CalculateSuitControlScore(card, suitCards, context);
        return ScoreHelper.Limit(context.IsEarlyGame(EarlyGameTrickThreshold) ? score + EarlyGameBonus : score);
    }

    static IEnumerable<SuitType> LongSuits(Context context) =>
        context.PlainSuits().Where(suit => context.GetSuitCardCount(suit) >= MinCardsForSuitControl);

    /// <summary>
    /// GetWeight must ask this before it calls GetSuitStrengthMultiplier, because Average throws on
    /// an empty sequence.
    /// </summary>
    static bool HasSuitsWithMultipleCards(Context context) => LongSuits(context).Any();

    /// <summary>Grows with the share of honours in the long suits.</summary>
    static float GetSuitStrengthMultiplier(Context context) => 1f + 0.3f * LongSuits(context)
        .Select(suit => (float)Honours(suit, context).Count / context.GetSuitCardCount(suit))
        .Average();

    /// <summary>
    /// Taken from the playable cards, so a suit with none of those has no honours here.
    /// </summary>
    static List<Card> Honours(SuitType suit, Context context) => context.ValidCards.FindAll(
        card => card.Suit == suit && card.Rank is CardRank.Ace or CardRank.Ten or CardRank.King);

    static float CalculateSuitControlScore(Card card, int suitCards, Context context)
    {
        var byLength = suitCards switch
        {
            >= 5 => ScoreHelper.High,
            4 => ScoreHelper.MediumHigh,
            _ => ScoreHelper.Medium,
        };
        return byLength
            + CalculateSuitStrengthBonus(card.Suit, context)
            + CalculateInverseValueBonus(context.CardScore(card))
            - (IsSuitSafeToEstablish(card.Suit, context) ? 0f : SafetyPenalty);
    }

    /// <summary>
    /// The ace counts twice: ace and ten give 0.2 * 3 = 0.6, while ten and king give 0.4. The bonus
    /// is the same for each card of the suit, so choosing between them is left to the inverse
    /// value.
    /// </summary>
    static float CalculateSuitStrengthBonus(SuitType suit, Context context)
    {
        var honours = Honours(suit, context);
        return SuitStrengthMultiplier * (honours.Count + (honours.Exists(card => card.Rank == CardRank.Ace) ? 1 : 0));
    }

    static float CalculateInverseValueBonus(int points) => ScoreHelper.InverseValue(points, InverseValueWeight);

    /// <summary>
    /// A likely master on the other side costs the card 0.3 but does not rule the suit out.
    /// </summary>
    static bool IsSuitSafeToEstablish(SuitType suit, Context context) =>
        !context.DoOpponentsLikelyHaveMasterCards(suit, MissingHonourThreshold);
}
