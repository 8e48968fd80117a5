/*
 * Scores a card by how well it keeps an opponent from taking a trick and with it the lead.
 * GetWeight and Evaluate share the gate IsReentryDenialRelevant, so before that phase the goal
 * weighs nothing and a card gets VeryLow. Past the gate, CalculateReentryDenialScore asks once for
 * the card's win probability and adds four independent bonuses or penalties to Medium. The goal
 * keeps no state, so each answer is worked out anew from the context.
 */
using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>From the third trick on, keep the opponents from getting the lead back.</summary>
public sealed class DenyReentryGoal : PlayGoal
{
    const float DefenseRoleWeight = 0.8f;
    const float AttackRoleWeight = 0.5f;
    const float LateGameMultiplier = 1.5f;
    const float MidGameMultiplier = 1.2f;
    const int LateGameTrickThreshold = 4;
    const int MidGameTrickThreshold = 2;
    const float SuitControlBonus = 0.2f;
    const float MasterCardProtectionBonus = 0.15f;
    const float OpponentThreatWeight = 0.25f;

    public override string Name => "DenyReentry";

    /// <summary>
    /// The factors multiply, so the weight can exceed 1: a defender in the last seat late in the
    /// game gets 0.8 * 1 * 1.5 = 1.2.
    /// </summary>
    public override float GetWeight(Context context) => IsReentryDenialRelevant(context)
        ? context.ByRole(AttackRoleWeight, DefenseRoleWeight) * context.ByPosition(0.3f, 0.5f, 0.8f, 1f)
            * GetGamePhaseMultiplier(context)
        : 0f;

    public override float Evaluate(Card card, Context context) => IsReentryDenialRelevant(context)
        ? ScoreHelper.Limit(CalculateReentryDenialScore(card, context))
        : ScoreHelper.VeryLow;

    static bool IsReentryDenialRelevant(Context context) => context.IsLateGame(MidGameTrickThreshold);

    /// <summary>
    /// Called only behind the relevance gate, so failing the late test here means the middle phase
    /// and not the opening.
    /// </summary>
    static float GetGamePhaseMultiplier(Context context) =>
        context.IsLateGame(LateGameTrickThreshold) ? LateGameMultiplier : MidGameMultiplier;

    static float CalculateReentryDenialScore(Card card, Context context)
    {
        var wins = context.EstimateWinProbability(card);
        return ScoreHelper.Medium
            + CalculateSuitControlBlocking(card, wins, context)
            + CalculateMasterCardProtection(card, context)
            + CalculateOpponentThreatDenial(card, wins, context)
            + CalculateTrickOutcomeControl(wins, context);
    }

    /// <summary>
    /// Stays at 0 for a suit the opponents don't control. In a controlled suit a win chance above
    /// 0.6 earns 0.2, while a lesser chance costs 0.1 if the card has under 5 points.
    /// </summary>
    static float CalculateSuitControlBlocking(Card card, float wins, Context context)
    {
        if (!GetOpponentControlledSuits(context).Contains(card.Suit))
            return 0f;
        if (DoesCardMaintainTeamControl(wins))
            return SuitControlBonus;
        return DoesCardGiveOpponentReentry(card, context) ? -0.1f : 0f;
    }

    /// <summary>The suits that an opponent has led and an opponent has won.</summary>
    static HashSet<SuitType> GetOpponentControlledSuits(Context context) => context.GameState.gameTricks
        .Where(trick => context.GetTrickWinner(trick) is { } winner && !context.IsOurTeammate(winner)
            && !context.IsOurTeammate(trick.Discards[0].PlayerID))
        .Select(trick => trick.Discards[0].card!.Suit)
        .ToHashSet();

    static bool DoesCardMaintainTeamControl(float wins) => wins > 0.6f;

    static bool DoesCardGiveOpponentReentry(Card card, Context context) => context.CardScore(card) < 5;

    static float CalculateMasterCardProtection(Card card, Context context) =>
        DoesCardProtectMasterCards(card, context) ? MasterCardProtectionBonus
        : DoesCardExposeMasterCards(card, context) ? -0.1f
        : 0f;

    static bool DoesCardProtectMasterCards(Card card, Context context) => context.CardScore(card) is >= 5 and <= 10;

    /// <summary>
    /// The pattern reads as Position is (0 or 1), so a card without points is penalised in the
    /// first two seats only.
    /// </summary>
    static bool DoesCardExposeMasterCards(Card card, Context context) =>
        context.CardScore(card) == 0 && context.Position is 0 or 1;

    /// <summary>
    /// Each opponent who is void in the suit can add 0.25, so a trump facing two such opponents
    /// adds 0.5.
    /// </summary>
    static float CalculateOpponentThreatDenial(Card card, float wins, Context context) =>
        OpponentThreatWeight * context.GetOpponentIds().Count(opponent => DoesCardDenyOpponentThreat(card, wins, opponent, context));

    static bool DoesCardDenyOpponentThreat(Card card, float wins, int opponent, Context context) =>
        context.IsPlayerVoidInSuit(opponent, card.Suit) && (context.CardIsTrump(card) || wins > 0.5f);

    /// <summary>
    /// The partner is asked about only when the card's own chance is at most 0.4. A card at 0.3
    /// with the partner at 0.7 still gets 0.1.
    /// </summary>
    static float CalculateTrickOutcomeControl(float wins, Context context) =>
        wins > 0.7f ? 0.2f
        : wins > 0.4f || context.PartnerWinProbability() > 0.6f ? 0.1f
        : 0f;
}
