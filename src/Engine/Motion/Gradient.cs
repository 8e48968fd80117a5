namespace Harbinet.Engine;

public readonly record struct ColorKey(float Time, Color Color);

public readonly record struct AlphaKey(float Time, float Alpha);

/// <summary>A colour and, apart from it, an alpha that change from time 0 to time 1. Both lists are in the order of time.</summary>
public sealed record Gradient(IReadOnlyList<ColorKey> Colors, IReadOnlyList<AlphaKey> Alphas)
{
    public static readonly Gradient White = Fade((0, 1));

    public static Gradient Fade(params (float Time, float Alpha)[] alphas) =>
        new([new ColorKey(0, Color.White)], Array.ConvertAll(alphas, static key => new AlphaKey(key.Time, key.Alpha)));

    public Color Evaluate(float time)
    {
        var color = Color.White;
        for (var i = 0; i < Colors.Count; i++)
        {
            var key = Colors[i];
            if (key.Time <= time || i == 0)
            {
                color = key.Color;
                continue;
            }

            var before = Colors[i - 1];
            color = Color.Lerp(before.Color, key.Color, (time - before.Time) / (key.Time - before.Time));
            break;
        }

        return color.WithAlpha(AlphaAt(time));
    }

    float AlphaAt(float time)
    {
        var alpha = 1f;
        for (var i = 0; i < Alphas.Count; i++)
        {
            var key = Alphas[i];
            if (key.Time <= time || i == 0)
            {
                alpha = key.Alpha;
                continue;
            }

            var before = Alphas[i - 1];
            return before.Alpha + (key.Alpha - before.Alpha) * (time - before.Time) / (key.Time - before.Time);
        }

        return alpha;
    }
}
