using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>The system's own fonts, for characters that the game's font lacks: emoji, and names in other scripts.</summary>
static class InstalledFonts
{
    static readonly string[] Folders = ["/usr/share/fonts", "/usr/local/share/fonts",
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "fonts")];

    /// <summary>There may be thousands, and the picture stands still while they are opened.</summary>
    const int MostFiles = 400;

    // On Linux the drawing library is built without the system's font catalogue, so the files are looked for here, best first. The second
    // is Fedora's name for its emoji.
    static readonly Lazy<SKFont[]> Usual = new(static () =>
        [.. Open("*Emoji*.ttf", "Noto-COLR*.ttf", "DejaVuSans-Bold.ttf", "NotoSansSymbols*.ttf", "NotoSansCJK-Bold.ttc")]);

    /// <summary>All others are opened one after the other: each script has fonts of its own, under any name.</summary>
    static readonly IEnumerator<SKFont> Unopened = Open("*Sans*-Bold.ttf", "*Sans*-Regular.ttf", "*.tt?", "*.otf").GetEnumerator();

    static readonly List<SKFont> Opened = [];

    public static SKTypeface? With(int character)
    {
        if ((SKFontManager.Default.MatchCharacter(character) ?? Array.Find(Usual.Value, Has)?.Typeface) is { } usual)
            return usual;
        // The game's font makes the gap in French numbers itself, and any other's may be as wide as a letter. An emoji
        // is among the usual or nowhere.
        if (character is '\u202F' or (>= 0x1F000 and < 0x20000))
            return null;
        if (Opened.Find(Has) is { } known)
            return known.Typeface;
        while (Unopened.MoveNext())
        {
            Opened.Add(Unopened.Current);
            if (Has(Unopened.Current))
                return Unopened.Current.Typeface;
        }

        return null;

        bool Has(SKFont font) => font.ContainsGlyph(character);
    }

    static IEnumerable<SKFont> Open(params string[] patterns) => patterns
        .SelectMany(static pattern => Folders.Where(Directory.Exists).SelectMany(folder =>
            Directory.EnumerateFiles(folder, pattern, new EnumerationOptions { RecurseSubdirectories = true })))
        .Distinct().Take(MostFiles).Select(static path => SKTypeface.FromFile(path)).OfType<SKTypeface>()
        .Select(static typeface => new SKFont(typeface));
}
