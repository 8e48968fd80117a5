using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>One font file: its outlines for drawing, its tables for shaping.</summary>
sealed class FontFace
{
    static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "assets", "fonts");
    static readonly Dictionary<(FontWeight, bool), FontFace> Faces = [];
    static readonly Dictionary<int, FontFace?> Substitutes = [];
    static readonly List<FontFace> Installed = [];

    // The shaper reads from the tables, so they stay as long as it does.
    readonly Face tables;
    readonly Font shaper;
    readonly SKFont measure;
    readonly Dictionary<int, bool> known = [];

    FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        using (var stream = typeface.OpenStream(out var index))
            tables = new Face(ToBlob(stream), (uint)index);
        shaper = new Font(tables);
        UnitsPerEm = typeface.UnitsPerEm;
        shaper.SetScale(UnitsPerEm, UnitsPerEm);
        measure = new SKFont(typeface, 1);
        var metrics = measure.Metrics;
        (Ascent, Descent, CapHeight) = (-metrics.Ascent, metrics.Descent, metrics.CapHeight);
    }

    public SKTypeface Typeface { get; }

    public int UnitsPerEm { get; }

    // As shares of the font size.
    public float Ascent { get; }
    public float Descent { get; }
    public float CapHeight { get; }

    public static FontFace Of(FontWeight weight, bool italic)
    {
        if (Faces.TryGetValue((weight, italic), out var face))
            return face;
        var name = weight == FontWeight.Regular && italic ? "Italic" : weight + (italic ? "Italic" : "");
        var path = Path.Combine(Folder, $"OpenSans-{name}.ttf");
        return Faces[(weight, italic)] = new FontFace(SKTypeface.FromFile(path)
            ?? throw new FileNotFoundException($"The font '{path}' can't be read.", path));
    }

    /// <summary>This face, or one of the system's when the character isn't in it.</summary>
    public FontFace For(int character)
    {
        if (Has(character))
            return this;
        if (!Substitutes.TryGetValue(character, out var substitute))
            Substitutes[character] = substitute = InstalledFonts.With(character) is { } typeface ? Substitute(typeface) : null;
        return substitute ?? this;
    }

    /// <summary>Glyphs from left to right with the kerning of the font, positions in font units.</summary>
    public void Shape(string text, int start, int length, bool runsLeft, HarfBuzzSharp.Buffer into)
    {
        into.ClearContents();
        into.AddUtf16(text.AsSpan(), start, length);
        into.Direction = runsLeft ? Direction.RightToLeft : Direction.LeftToRight;
        into.GuessSegmentProperties();
        into.ClusterLevel = ClusterLevel.MonotoneCharacters;
        shaper.Shape(into);
    }

    /// <summary>One face for all characters of a font: it is read once, and joined emoji stay in one run.</summary>
    static FontFace Substitute(SKTypeface typeface)
    {
        // A family's files differ in their characters.
        var known = Installed.Find(face =>
            face.Typeface.FamilyName == typeface.FamilyName && face.Typeface.GlyphCount == typeface.GlyphCount);
        if (known is null)
            Installed.Add(known = new FontFace(typeface));
        return known;
    }

    bool Has(int character)
    {
        if (!known.TryGetValue(character, out var has))
            known[character] = has = character < ' ' || measure.ContainsGlyph(character);
        return has;
    }

    /// <summary>A font stays until the program ends, and so does its memory.</summary>
    static Blob ToBlob(SKStreamAsset stream)
    {
        var bytes = new byte[stream.Length];
        stream.Read(bytes, bytes.Length);
        var memory = Marshal.AllocHGlobal(bytes.Length);
        Marshal.Copy(bytes, 0, memory, bytes.Length);
        return new Blob(memory, bytes.Length, MemoryMode.ReadOnly);
    }
}
