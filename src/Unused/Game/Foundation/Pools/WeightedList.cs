namespace Harbinet.FoundationEngine;

public interface IWeighted<out T>
{
    double Weight { get; }
    T Value { get; }
}

/// <summary>Values that are drawn the more often, the more they weigh.</summary>
public class WeightedList<T>(IWeighted<T>[] values)
{
    /// <summary>The smallest value that can be drawn.</summary>
    public T? Min() => values.Where(entry => entry.Weight > 0).Min(entry => entry.Value);

    /// <summary>The largest value that can be drawn.</summary>
    public T? Max() => values.Where(entry => entry.Weight > 0).Max(entry => entry.Value);

    public T? Random(Random? rng = null)
    {
        if (values.Length == 0)
            return default;
        var left = values.Sum(entry => entry.Weight) * (rng ?? Chance.Shared).NextDouble();
        foreach (var entry in values)
        {
            left -= entry.Weight;
            if (left <= 0)
                return entry.Value;
        }

        // Only a rounding error leads here.
        return values[^1].Value;
    }
}
