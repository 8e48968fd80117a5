namespace Zivazo;

/// <summary>Looks that labels all over the game share.</summary>
public sealed class GenericReferencesContainer
{
    public TextGradient GoldenNameColorGradient { get; init; } = new(Color.Hex("FFF3B8"), Color.Hex("F9A526"));
    public TextGradient UltraNameColorGradient { get; init; } = Rainbow("FF9DB0", "FFC36B", "C9F08A", "7FE6DC", "C3B1FF");

    // On paper light colours would be lost.
    public TextGradient GoldenNameOnPaper { get; init; } = new(Color.Hex("C97F00"), Color.Hex("8A4F00"));
    public TextGradient UltraNameOnPaper { get; init; } = Rainbow("C2255C", "B45309", "2F7D32", "0B7285", "6741D9");

    // None draws a text plainly; the gradients make the difference.
    public Material? GoldenNameTextMaterial { get; init; }
    public Material? ExtraPassNameTextTextMaterial { get; init; }
    public Material? DefaultTextMaterial { get; init; }

    static TextGradient Rainbow(params string[] colors)
    {
        Color[] along = [.. colors.Select(static color => Color.Hex(color))];
        return new(along[0], along[^1]) { Along = along };
    }
}

public static class RichTextTextExtension
{
    static readonly Color White = Color.White;

    /// <summary>Shows a player's name in gold while the pass runs, and in its own look while the extra pass does.</summary>
    public static void SetUserNameColor(
        this TextLabel label, DateTime passEnd, DateTime extraPassEnd, Color? defaultColor = null, Material? defaultMaterial = null)
    {
        var now = ServiceLocator.NowProvider.UtcNow;
        var look = ServiceLocator.References;
        var hasExtraPass = now < extraPassEnd;
        var hasPass = !hasExtraPass && now < passEnd;
        label.Color = hasPass || hasExtraPass ? White : defaultColor ?? White;
        label.Material = hasPass ? look.GoldenNameTextMaterial
            : hasExtraPass ? look.ExtraPassNameTextTextMaterial
            : defaultMaterial ?? look.DefaultTextMaterial;
        var isOnPaper = defaultColor is { } plain && plain.R + plain.G + plain.B < 1.5f;
        label.Gradient = hasPass ? (isOnPaper ? look.GoldenNameOnPaper : look.GoldenNameColorGradient)
            : hasExtraPass ? (isOnPaper ? look.UltraNameOnPaper : look.UltraNameColorGradient)
            : null;
    }

    /// <summary>The same with the dates as the server writes them.</summary>
    public static void SetUserNameColor(
        this TextLabel label, string? passEnd, string? extraPassEnd, Color? defaultColor = null, Material? defaultMaterial = null) =>
        label.SetUserNameColor(passEnd.ToDateTime(), extraPassEnd.ToDateTime(), defaultColor, defaultMaterial);
}
