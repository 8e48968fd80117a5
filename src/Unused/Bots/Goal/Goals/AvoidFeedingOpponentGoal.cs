using GOAI.Core;
using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>Keep points off a trick that an opponent is likely to take.</summary>
public sealed class AvoidFeedingOpponentGoal : PlayGoal
{
    const float HighOpponentWinThreshold = 0.95f;
    const float MediumOpponentWinThreshold = 0.85f;
    const int HighValueCardThreshold = 10;
    const int VeryHighValueCardThreshold = 15;
    const float LowRiskScore = 0.3f;
    const float SafeScore = 0.6f;

    public override string Name => "AvoidFeedingOpponent";

    public override float GetWeight(Context context) =>
        context.ValidCards.Count == 0 ? 0f : context.ByRole(0.5f, 0.6f) * context.ByPosition(1f, 0.9f, 0.7f, 0.5f);

    public override float Evaluate(Card card, Context context)
    {
        var points = context.CardScore(card);
        return GetStrongestOpponentWinProbability(context) switch
        {
            >= HighOpponentWinThreshold => points switch
            {
                >= VeryHighValueCardThreshold => -1f,
                >= HighValueCardThreshold => ScoreHelper.StrongVeto,
                >= 5 => ScoreHelper.ModerateVeto,
                _ => LowRiskScore,
            },
            >= MediumOpponentWinThreshold => points switch
            {
                >= VeryHighValueCardThreshold => -0.6f,
                >= HighValueCardThreshold => ScoreHelper.ModerateVeto,
                >= 5 => LowRiskScore,
                _ => SafeScore,
            },
            _ => CalculateConservativeScore(points),
        };
    }

    public static bool ShouldAvoidFeedingOpponents(Context context) =>
        GetStrongestOpponentWinProbability(context) > MediumOpponentWinThreshold;

    public static float GetOpponentThreatMultiplier(Context context) => GetStrongestOpponentWinProbability(context) switch
    {
        > 0.8f => 1.5f,
        > 0.6f => 1.3f,
        > 0.4f => 1.1f,
        _ => 1f,
    };

    public static float ApplyThreatAdjustment(float baseScore, float multiplier)
    {
        var threat = multiplier - 1f;
        return baseScore >= ScoreHelper.Medium
            ? MathF.Min(baseScore + 0.3f * threat, ScoreHelper.VeryHigh)
            : MathF.Max(baseScore - 0.2f * threat, ScoreHelper.VeryLow);
    }

    static float CalculateConservativeScore(int points) => points switch
    {
        0 => ScoreHelper.High,
        < 5 => ScoreHelper.MediumHigh,
        <= HighValueCardThreshold => ScoreHelper.Medium,
        < VeryHighValueCardThreshold => ScoreHelper.Low,
        _ => ScoreHelper.VeryLow,
    };

    static float GetStrongestOpponentWinProbability(Context context) =>
        context.GetOpponentIds().Max(opponent => EstimateOpponentWinProbability(opponent, context));

    static float EstimateOpponentWinProbability(int opponent, Context context)
    {
        if (context.GameState.TableCardOf(opponent) is not { } card)
            return EstimateUnplayedOpponentStrength(opponent, context);
        var wins = context.EstimateWinProbability(card);
        return context.CardScore(card) >= VeryHighValueCardThreshold || context.CardIsTrump(card)
            ? MathF.Min(wins * 1.2f, 1f)
            : wins;
    }

    static float EstimateUnplayedOpponentStrength(int opponent, Context context) => MathF.Max(
        EstimateNonTrumpStrength(opponent, context), EstimateTrumpStrength(opponent, context));

    static float EstimateNonTrumpStrength(int opponent, Context context) =>
        context.GameState.CurrentSuit is { } ledSuit && ledSuit != context.Trump
            ? EstimateSuitStrength(opponent, ledSuit, context)
            : context.PlainSuits().Max(suit => EstimateSuitStrength(opponent, suit, context));

    static float EstimateSuitStrength(int opponent, SuitType suit, Context context) => context.ProbabilityOfAny(
        opponent, card => card.Suit == suit && context.CardScore(card) >= HighValueCardThreshold);

    static float EstimateTrumpStrength(int opponent, Context context) => context.Inference.IsVoidInTrump(opponent)
        ? 0f
        : context.ProbabilityOfAny(opponent,
            card => context.CardIsTrump(card) && context.CardScore(card) >= VeryHighValueCardThreshold)
            * Math.Clamp(context.EstimateOpponentTrumpCount(opponent) / 3f, 0.2f, 1f);
}
