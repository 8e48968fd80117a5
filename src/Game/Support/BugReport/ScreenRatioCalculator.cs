using System.Globalization;

namespace Harbinet.Support.BugReport;

/// <summary>Names the shape of a screen, such as 16:9.</summary>
public sealed class ScreenRatioCalculator
{
    const int LargestDenominator = 4096, MostTerms = 64, Large = 11;

    readonly Dictionary<float, string> _table = new() { [2.4f] = "Ultra-Wide 4K" };

    /// <summary>The sides may come in either order.</summary>
    public string GetScreenRatio(int one, int other)
    {
        var ratio = Math.Max(one, other) / (float)Math.Min(one, other);
        if (!_table.TryGetValue(ratio, out var text))
            _table[ratio] = text = TextOf(ratio);
        return text;
    }

    static string TextOf(float ratio)
    {
        var (numerator, denominator) = Approach(ratio);
        return numerator >= Large && denominator >= Large && numerator % 2 != denominator % 2
            ? $"{(numerator / 2.0).ToString(CultureInfo.CurrentCulture)}:{(denominator / 2.0).ToString(CultureInfo.CurrentCulture)}"
            : $"{numerator}:{denominator}";
    }

    /// <summary>The best fraction with a small denominator, by continued fractions.</summary>
    static (long Numerator, long Denominator) Approach(double ratio)
    {
        long n = 1;
        for (; ratio != Math.Floor(ratio); n *= 2)
            ratio *= 2;
        var d = (long)ratio;
        var (h0, h1, k0, k1) = (0L, 1L, 1L, 0L);
        for (var term = 0; term < MostTerms; term++)
        {
            var a = n == 0 ? 0 : d / n;
            if (term > 0 && a == 0)
                break;
            var (x, isLast) = (a, false);
            if (k1 * a + k0 >= LargestDenominator)
            {
                x = (LargestDenominator - k0) / k1;
                if (2 * x < a)
                    break;
                isLast = true;
            }

            (h0, h1, k0, k1) = (h1, x * h1 + h0, k1, x * k1 + k0);
            if (isLast)
                break;
            (d, n) = (n, n == 0 ? 0 : d % n);
        }

        return (h1, k1);
    }
}
