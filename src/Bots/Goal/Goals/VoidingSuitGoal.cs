/*
 * Favours plain cards from suits with at most two valid cards, because emptying a suit lets a
 * trump be used on it later. Without a playable trump the weight is 0; it also shrinks for later
 * seats.
 */
using GOAI.Core;

namespace GOAI.Bots.Goals;

/// <summary>Get rid of a short plain suit while there are trumps to ruff it with later.</summary>
public sealed class VoidingSuitGoal : PlayGoal
{
    const int MaxCardsForVoidingConsideration = 2;
    const float TrumpCountMultiplier = 0.15f;
    const float EarlyGameBonus = 0.2f;
    const int EarlyGameTrickThreshold = 3;

    public override string Name => "VoidingSuit";

    public override float GetWeight(Context context) =>
        context.HasTrumpCards() ? context.ByPosition(0.5f, 0.4f, 0.2f, 0.1f) : 0f;

    public override float Evaluate(Card card, Context context)
    {
        if (context.CardIsTrump(card))
            return 0f;
        var suitCards = context.GetSuitCardCount(card.Suit);
        if (suitCards > MaxCardsForVoidingConsideration)
            return ScoreHelper.VeryLow;

        // A single card starts from a higher base than one of a pair, and three playable trumps
        // add 0.45. The early bonus goes in before the limit.
        var score = CalculateVoidingScore(card, suitCards, context);
        return ScoreHelper.Limit(context.IsEarlyGame(EarlyGameTrickThreshold) ? score + EarlyGameBonus : score);
    }

    static float CalculateVoidingScore(Card card, int suitCards, Context context) =>
        (suitCards == 1 ? ScoreHelper.High : ScoreHelper.MediumHigh)
        + TrumpCountMultiplier * context.GetTrumpCardCount()
        + ScoreHelper.InverseValue(context.CardScore(card), 0.3f);
}
