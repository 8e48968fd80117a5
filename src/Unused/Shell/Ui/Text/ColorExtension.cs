namespace Zivazo;

public static class ColorExtension
{
    public static Color SetAlpha(this Color color, float alpha) => color.WithAlpha(alpha);

    /// <summary>Whether both are the same but for their alpha.</summary>
    public static bool IsColor(this Color color, Color other) => color.WithAlpha(1) == other.WithAlpha(1);
}
