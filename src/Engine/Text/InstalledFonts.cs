using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>Finds a font for a character that the game's own lack, such as an emoji in a player's name.</summary>
static class InstalledFonts
{
    static readonly string[] Folders = ["/usr/share/fonts", "/usr/local/share/fonts"];

    /// <summary>The files worth trying, best first.</summary>
    static readonly string[] Patterns = ["*Emoji*.ttf", "DejaVuSans-Bold.ttf", "NotoSansSymbols*.ttf", "NotoSansCJK-Bold.ttc"];

    // On Linux the drawing library is built without the system's font catalogue, so the files are looked for here.
    static readonly Lazy<SKTypeface[]> Found = new(static () =>
    [
        .. Patterns.SelectMany(static pattern => Folders.Where(Directory.Exists).SelectMany(folder =>
                Directory.EnumerateFiles(folder, pattern, new EnumerationOptions { RecurseSubdirectories = true })))
            .Select(static path => SKTypeface.FromFile(path)).OfType<SKTypeface>(),
    ]);

    public static SKTypeface? With(int character) => SKFontManager.Default.MatchCharacter(character) ?? Array.Find(Found.Value, typeface =>
    {
        using var font = new SKFont(typeface);
        return font.ContainsGlyph(character);
    });
}
