namespace Harbinet.Foundation;

public static class FloatExtension
{
    /// <summary>Equal but for what rounding leaves.</summary>
    public static bool IsCloseTo(this float value, float other) =>
        MathF.Abs(value - other) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(value), MathF.Abs(other)), 8 * float.Epsilon);
}
