namespace Zivazo;

/// <summary>Names the shapes of screens; components compare the names as plain texts.</summary>
public static class AspectRatio
{
    readonly record struct AspectPair(string name, float value);

    /// <summary>The first shape this near is the right one, even when a later one is nearer still.</summary>
    const float epsilon = 0.01f;

    static readonly AspectPair[] Pairs =
    [
        new("16:9", 1.77f), new("4:3", 1.33f), new("3:2", 1.5f), new("16:10", 1.6f), new("ultrawideL", 2.0f), new("195:90", 2.167f),
        new("9:16", 0.562f), new("3:4", 0.75f), new("2:3", 0.666f), new("10:16", 0.625f), new("ultrawideP", 0.48f), new("90:195", 0.461f),
    ];

    /// <param name="ratio">Width by height.</param>
    /// <returns>The name of the nearest shape; none for a ratio that is no number.</returns>
    public static string ConvertToAspectRatio(float ratio)
    {
        var best = "";
        var least = float.MaxValue;
        foreach (var (name, value) in Pairs)
        {
            var difference = MathF.Abs(ratio - value);
            if (difference < epsilon)
                return name;
            if (difference < least)
                (best, least) = (name, difference);
        }

        return best;
    }
}
