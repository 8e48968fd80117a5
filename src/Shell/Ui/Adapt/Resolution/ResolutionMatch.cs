namespace Zivazo;

/// <summary>A reference resolution with the weight between its width (0) and its height (1).</summary>
[Serializable]
public sealed class ResolutionMatch(float x, float y, float matching)
{
    readonly Vector2 resolution = new(x, y);

    public Vector2 Resolution => resolution;

    public float Matching => matching;

    public float AspectRatio => resolution.X / resolution.Y;

    public DisplayOrientation Orientation => AspectRatio <= 1 ? DisplayOrientation.Portrait : DisplayOrientation.LandscapeLeft;
}

public static class NearestResolution
{
    static float ScreenAspect => (float)Screen.Width / Screen.Height;

    /// <summary>The entry whose shape is nearest to the screen's; of equals the default, then the earliest.</summary>
    public static T Find<T>(T standard, IEnumerable<T> others, Func<T, float> aspectOf)
    {
        var (best, least) = (standard, MathF.Abs(aspectOf(standard) - ScreenAspect));
        foreach (var other in others)
        {
            var difference = MathF.Abs(ScreenAspect - aspectOf(other));
            if (difference < least)
                (best, least) = (other, difference);
        }

        return best;
    }

    public static void ApplyTo(CanvasScaler? scaler, ResolutionMatch match)
    {
        if (scaler is null)
            return;
        scaler.ScreenMatchMode = ScreenMatchMode.MatchWidthOrHeight;
        scaler.MatchWidthOrHeight = match.Matching;
    }

    public static void LogMatch(ResolutionMatch match) => Log.Info(FormattableString.Invariant(
        $"APPLICO MATCHING: [risoluzione più vicina: ({match.Resolution.X:F2}, {match.Resolution.Y:F2})] [matching: {match.Matching}]"));
}
