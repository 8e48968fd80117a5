using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>Finds a font for a character that the game's own lack, such as an emoji in a player's name.</summary>
static class InstalledFonts
{
    static readonly string[] Folders = ["/usr/share/fonts", "/usr/local/share/fonts"];

    /// <summary>The files worth trying, best first, and then all others: each script has fonts of its own, under any name.</summary>
    static readonly string[] Patterns =
        ["*Emoji*.ttf", "DejaVuSans-Bold.ttf", "NotoSansSymbols*.ttf", "NotoSansCJK-Bold.ttc", "*Sans*-Bold.ttf", "*Sans*-Regular.ttf", "*.tt?", "*.otf"];

    /// <summary>There may be thousands, and the picture stands still while they are opened.</summary>
    const int MostFiles = 400;

    static readonly List<SKFont> Opened = [];

    // On Linux the drawing library is built without the system's font catalogue, so the files are looked for here.
    static readonly IEnumerator<SKFont> Unopened = Patterns.SelectMany(static pattern => Folders.Where(Directory.Exists).SelectMany(folder =>
            Directory.EnumerateFiles(folder, pattern, new EnumerationOptions { RecurseSubdirectories = true })))
        .Distinct().Take(MostFiles).Select(static path => SKTypeface.FromFile(path)).OfType<SKTypeface>()
        .Select(static typeface => new SKFont(typeface)).GetEnumerator();

    public static SKTypeface? With(int character)
    {
        if ((SKFontManager.Default.MatchCharacter(character) ?? Opened.Find(Has)?.Typeface) is { } known)
            return known;
        while (Unopened.MoveNext())
        {
            Opened.Add(Unopened.Current);
            if (Has(Unopened.Current))
                return Unopened.Current.Typeface;
        }

        return null;

        bool Has(SKFont font) => font.ContainsGlyph(character);
    }
}
