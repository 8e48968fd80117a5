using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>Lead trumps to draw the opponents' trumps, early and from several.</summary>
public sealed class BleedTrumpGoal : PlayGoal
{
    const float DefensiveRoleMultiplier = 1f;
    const float AttackRoleMultiplier = 0.6f;
    const float EarlyGameBonus = 0.3f;
    const float MultiTrumpBonus = 0.2f;
    const int EarlyGameTrickThreshold = 4;
    const int MinTrumpsForBleeding = 2;

    public override string Name => "BleedTrump";

    public override float GetWeight(Context context) => context.GetTrumpCardCount() < MinTrumpsForBleeding
        ? 0f
        : context.ByRole(AttackRoleMultiplier, DefensiveRoleMultiplier) * context.ByPosition(1f, 0.4f, 0.1f, 0.05f);

    public override float Evaluate(Card card, Context context)
    {
        if (!context.CardIsTrump(card))
            return ScoreHelper.VeryLow;
        var score = CalculateBleedingScore(card, context);
        if (context.IsEarlyGame(EarlyGameTrickThreshold))
            score += EarlyGameBonus;
        if (context.GetTrumpCardCount() > MinTrumpsForBleeding)
            score += MultiTrumpBonus;
        return ScoreHelper.Limit(score);
    }

    static float CalculateBleedingScore(Card card, Context context)
    {
        var byPoints = context.CardScore(card) switch
        {
            < 5 => ScoreHelper.MediumHigh,
            <= 10 => ScoreHelper.Medium,
            _ => ScoreHelper.MediumLow,
        };
        var byWinChance = context.EstimateWinProbability(card) switch
        {
            > 0.6f => 0.1f,
            < 0.3f => -0.1f,
            _ => 0f,
        };
        return AnalyzeOpponentTrumpStrength(context) + byPoints + byWinChance;
    }

    static float AnalyzeOpponentTrumpStrength(Context context)
    {
        var holders = 0;
        var trumps = 0f;
        foreach (var opponent in context.GetOpponentIds())
        {
            var count = context.EstimateOpponentTrumpCount(opponent);
            if (count <= 0.5f)
                continue;
            holders++;
            trumps += count;
        }

        return holders * 0.1f + MathF.Min(trumps * 0.05f, 0.2f);
    }
}
