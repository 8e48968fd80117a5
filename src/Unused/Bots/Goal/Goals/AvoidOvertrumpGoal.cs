using GOAI.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace GOAI.Bots.Goals;

/// <summary>In defence, ruff only with trumps that an opponent still to play is unlikely to beat.</summary>
public sealed class AvoidOvertrumpGoal : PlayGoal
{
    const float HighOvertrumpRiskThreshold = 0.95f;
    const float MediumOvertrumpRiskThreshold = 0.85f;
    const float LowRiskScore = 0.2f;
    const float SafeScore = 0.7f;

    public override string Name => "AvoidOvertrump";

    public override float GetWeight(Context context) => context.ByRole(0f, 1f) * context.ByPosition(0.1f, 1f, 1f, 0.1f);

    public override float Evaluate(Card card, Context context)
    {
        if (!context.CardIsTrump(card) || !context.Inference.CanBeatCardOnTable(card))
            return ScoreHelper.Medium;
        return CalculateOvertrumpRisk(card, context) switch
        {
            >= HighOvertrumpRiskThreshold => context.CardScore(card) < 15 ? ScoreHelper.StrongVeto : -1f,
            >= MediumOvertrumpRiskThreshold => ScoreHelper.ModerateVeto,
            > 0.3f => LowRiskScore,
            _ => SafeScore,
        };
    }

    static float CalculateOvertrumpRisk(Card card, Context context)
    {
        if (context.EstimateWinProbability(card) < 0.4f)
            return 0f;
        var none = 1f;
        foreach (var opponent in GetRemainingOpponents(context))
            none *= 1f - EstimateOpponentOvertrumpChance(opponent, card, context);
        return Math.Clamp((1f - none) * (0.7f + 0.3f * context.CardScore(card) / 20f), 0f, 1f);
    }

    static IEnumerable<int> GetRemainingOpponents(Context context)
    {
        for (var i = context.Position + 1; i < 4; i++)
        {
            var seat = (i + context.GameState.startingPlayerId) % 4;
            if (!context.IsOurTeammate(seat))
                yield return seat;
        }
    }

    static float EstimateOpponentOvertrumpChance(int opponent, Card card, Context context)
    {
        if (context.Inference.IsVoidInTrump(opponent))
            return 0f;
        var points = context.CardScore(card);
        return context.ProbabilityOfAny(opponent, other => context.CardIsTrump(other) && context.CardScore(other) > points)
            * Math.Clamp(context.EstimateOpponentTrumpCount(opponent) / 3f, 0.1f, 1f);
    }
}
