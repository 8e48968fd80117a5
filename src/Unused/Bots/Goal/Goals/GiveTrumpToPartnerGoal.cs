/*
 * Looks for a suit in which the partner is void while the opponents still hold cards, and favours
 * leading it cheaply. CanPartnerRuff is the shared test: GetWeight needs one plain suit that
 * passes it, and Evaluate then applies it to the suit of each card. Cards that pass are scored by
 * the partner's expected trumps, the opponents who must follow and the card's low value.
 */
using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>Lead a plain suit that the partner can ruff and the opponents have to follow.</summary>
public sealed class GiveTrumpToPartnerGoal : PlayGoal
{
    const float AttackRoleMultiplier = 0.8f;
    const float DefenseRoleMultiplier = 0.6f;
    const float PartnerTrumpBonus = 0.2f;
    const float OpponentSuitBonus = 0.15f;
    const float EarlyGameBonus = 0.1f;
    const int EarlyGameTrickThreshold = 3;
    /// <summary>
    /// Compared with an estimated number of trumps, so it is a count of 0.3 cards and not a chance.
    /// </summary>
    const float MinPartnerTrumpProbability = 0.3f;

    public override string Name => "GiveTrumpToPartner";

    /// <summary>
    /// The third and fourth seats multiply by 0, so the goal only speaks in the first two.
    /// </summary>
    public override float GetWeight(Context context) => CanGiveTrumpToPartner(context)
        ? context.ByRole(AttackRoleMultiplier, DefenseRoleMultiplier) * context.ByPosition(1f, 0.8f, 0f, 0f)
        : 0f;

    public override float Evaluate(Card card, Context context)
    {
        if (context.CardIsTrump(card) || !CanPartnerRuff(card.Suit, context))
            return ScoreHelper.VeryLow;
        var score = CalculateGiveTrumpScore(card, context);
        return ScoreHelper.Limit(context.IsEarlyGame(EarlyGameTrickThreshold) ? score + EarlyGameBonus : score);
    }

    static bool CanGiveTrumpToPartner(Context context) =>
        context.EstimatePartnerTrumpCount() >= MinPartnerTrumpProbability
        && context.PlainSuits().Any(suit => CanPartnerRuff(suit, context));

    static bool CanPartnerRuff(SuitType suit, Context context) =>
        context.IsPartnerVoidInSuit(suit) && context.DoOpponentsHaveCardsInSuit(suit);

    static float CalculateGiveTrumpScore(Card card, Context context) =>
        (context.EstimatePartnerTrumpCount() > 1f ? ScoreHelper.MediumHigh : ScoreHelper.Medium)
        + OpponentSuitBonus * CalculateOpponentSuitFactor(card.Suit, context)
        + ScoreHelper.InverseValue(context.CardScore(card), PartnerTrumpBonus);

    /// <summary>
    /// Each opponent not known to be void counts half: two give a factor of 1 and a bonus of 0.15,
    /// one gives 0.075.
    /// </summary>
    static float CalculateOpponentSuitFactor(SuitType suit, Context context) =>
        0.5f * context.GetOpponentIds().Count(opponent => !context.IsPlayerVoidInSuit(opponent, suit));
}
