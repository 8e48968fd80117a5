/*
 * Prefers cheap plain cards while the game is young. The same early-game test guards GetWeight and
 * Evaluate, so later on the goal has no weight and gives VeryLow. Within that phase
 * CalculateSafetyScore adds up low points, a suit not yet led and a middling suit length, and
 * Evaluate tops this up with a bonus for the phase.
 */
using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>In the first tricks, start with low plain cards of suits that nobody has led yet.</summary>
public sealed class PlaySafeGoal : PlayGoal
{
    const float DefenseRoleWeight = 0.5f;
    const float AttackRoleWeight = 0.4f;
    const float EarlyGameBonus = 0.1f;
    const float FirstTrickBonus = 0.15f;
    const int EarlyGameTrickThreshold = 3;
    const float InformationValueWeight = 0.15f;
    const float SuitDistributionWeight = 0.1f;
    const int OptimalSuitCardCount = 3;

    public override string Name => "PlaySafe";

    public override float GetWeight(Context context) => context.IsEarlyGame(EarlyGameTrickThreshold)
        ? context.ByRole(AttackRoleWeight, DefenseRoleWeight) * context.ByPosition(1f, 0.8f, 0.4f, 0.1f)
        : 0f;

    /// <summary>
    /// The phase bonus is the same for each card of a turn, trumps included, so it lifts the scores
    /// without changing their order before the limit.
    /// </summary>
    public override float Evaluate(Card card, Context context) => context.IsEarlyGame(EarlyGameTrickThreshold)
        ? ScoreHelper.Limit(CalculateSafetyScore(card, context) + (IsFirstTrick(context) ? FirstTrickBonus : EarlyGameBonus))
        : ScoreHelper.VeryLow;

    static bool IsFirstTrick(Context context) => context.TrickCount == 0;

    /// <summary>
    /// A card without points from a three-card suit not yet led gets Medium + 0.5 + 0.15 + 0.12,
    /// while a trump skips all of these terms.
    /// </summary>
    static float CalculateSafetyScore(Card card, Context context) => context.CardIsTrump(card)
        ? ScoreHelper.VeryLow
        : ScoreHelper.Medium
            + CalculateInverseValueScore(context.CardScore(card))
            + CalculateInformationValue(card.Suit, context)
            + CalculateSuitDistributionBonus(context.GetSuitCardCount(card.Suit));

    static float CalculateInverseValueScore(int points) => points switch
    {
        0 => 0.5f,
        <= 2 => 0.4f,
        <= 4 => 0.3f,
        _ => ScoreHelper.InverseValue(points, 0.4f),
    };

    /// <summary>A suit that hasn't been led tells more about the other hands.</summary>
    static float CalculateInformationValue(SuitType suit, Context context) =>
        HasSuitBeenLed(suit, context) ? InformationValueWeight * 0.3f : InformationValueWeight;

    /// <summary>
    /// Only the first discard of a trick counts; a suit thrown in later is not taken as led. The
    /// count check keeps an empty trick from failing on the index.
    /// </summary>
    static bool HasSuitBeenLed(SuitType suit, Context context) =>
        context.GameState.gameTricks.Exists(trick => trick.Discards.Count > 0 && trick.Discards[0].card!.Suit == suit);

    /// <summary>
    /// Three cards give 0.12, two or four 0.1, a single card 0.03 and other lengths 0.05. The arms
    /// are constant patterns, so an optimum of 2 would already cover the arm for 1 and the switch
    /// would no longer compile.
    /// </summary>
    static float CalculateSuitDistributionBonus(int suitCards) => suitCards switch
    {
        OptimalSuitCardCount => SuitDistributionWeight * 1.2f,
        OptimalSuitCardCount - 1 or OptimalSuitCardCount + 1 => SuitDistributionWeight,
        1 => SuitDistributionWeight * 0.3f,
        _ => SuitDistributionWeight * 0.5f,
    };
}
