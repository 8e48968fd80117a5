namespace GOAI.Core;

/// <summary>The named score levels that goals share, so that their answers stay comparable.</summary>
public static class ScoreHelper
{
    public const float VeryLow = 0.01f;
    public const float Low = 0.1f;
    public const float MediumLow = 0.3f;
    public const float Medium = 0.5f;
    public const float MediumHigh = 0.7f;
    public const float High = 0.9f;
    public const float VeryHigh = 0.99f;
    public const float StrongVeto = -0.8f;
    public const float ModerateVeto = -0.4f;
    public const float WeakVeto = -0.1f;

    /// <summary>A summed-up score brought back between the lowest and the highest level.</summary>
    public static float Limit(float score, float highest = VeryHigh) =>
        score < VeryLow ? VeryLow : MathF.Min(score, highest);

    /// <summary>Up to <paramref name="bonus"/> for a worthless card, less for each point it carries.</summary>
    public static float InverseValue(int points, float bonus) =>
        Math.Clamp(bonus * (1f - points / 20f), 0f, bonus);
}
