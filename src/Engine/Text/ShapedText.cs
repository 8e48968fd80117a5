using System.Numerics;
using System.Runtime.InteropServices;

namespace Harbinet.Engine;

/// <summary>A letter or picture; lengths are shares of the text's font size.</summary>
readonly record struct Glyph(ushort Id, int Char, int Run, FontFace Face, float Advance, Vector2 Offset);

/// <summary>A stretch of glyphs that stands on one line; trailing blanks belong to it but not to its width.</summary>
readonly record struct TextLine(int First, int End, float Width, float Height)
{
    public int? Side { get; init; }
    public float Left { get; init; }
    public float Baseline { get; init; }
    /// <summary>An ellipsis follows the glyphs.</summary>
    public bool Dots { get; init; }
}

/// <summary>The glyphs of a text, and how they are broken into lines of a width.</summary>
sealed class ShapedText
{
    /// <summary>A picture's height as a share of the font size of the letters round it.</summary>
    public const float PictureHeight = 1.15f;

    static readonly HarfBuzzSharp.Buffer Buffer = new();
    static readonly List<int> Order = [];

    readonly List<Glyph> glyphs = [];
    readonly List<TextRun> runs = [];
    string text = "";
    WritingDirection direction;
    int count;

    public ReadOnlySpan<Glyph> Glyphs => CollectionsMarshal.AsSpan(glyphs);

    /// <summary>Where the ellipsis stands, behind the text's own glyphs.</summary>
    public int Dots => count;

    /// <summary>Set by <see cref="Break"/>: a word was longer than a line.</summary>
    public bool HasBrokenWord { get; private set; }

    public TextRunStyle StyleOf(int glyph) => runs[glyphs[glyph].Run].Style;

    public bool AreAlike(int one, int other) => one != Dots && other != Dots
        && glyphs[one].Run == glyphs[other].Run && glyphs[one].Face == glyphs[other].Face && StyleOf(one).Sprite is null;

    /// <summary>
    /// The line's glyphs as they stand from left to right, until the next call. Everywhere else they come in
    /// the order in which they are read.
    /// </summary>
    public ReadOnlySpan<int> FromLeft(in TextLine line)
    {
        Order.Clear();
        for (var glyph = line.First; glyph < line.End; glyph++)
            Order.Add(glyph);
        // The dots count as the text's first character, and so run in its direction.
        if (line.Dots)
            Order.Add(Dots);
        // The blanks at the end have no room anywhere else.
        var end = Order.Count;
        while (end > 0 && (IsNewLine(Order[end - 1]) || IsBlank(Order[end - 1])))
            end--;
        for (var depth = direction.Deepest; depth > 0; depth--)
        {
            var from = 0;
            while (from < end)
            {
                var to = from;
                while (to < end && direction.DepthAt(glyphs[Order[to]].Char) >= depth)
                    to++;
                Order.Reverse(from, to - from);
                from = to + 1;
            }
        }

        return CollectionsMarshal.AsSpan(Order);
    }

    public void Shape(in TextFormat format)
    {
        glyphs.Clear();
        var plain = new TextRunStyle(1, format.Weight, format.Italic) { Gradient = format.Gradient };
        if (format.RichText)
        {
            text = TextMarkup.Read(format, plain, runs);
        }
        else
        {
            text = format.Text;
            runs.Clear();
            runs.Add(new TextRun(0, plain));
        }

        direction = new(text);
        for (var run = 0; run < runs.Count; run++)
            ShapeRun(run, runs[run].Start, run + 1 < runs.Count ? runs[run + 1].Start : text.Length);
        count = glyphs.Count;
        if (format.Overflow != TextOverflow.Ellipsis || count == 0)
            return;
        var own = text;
        text = "…";
        ShapeWith(FontFace.Of(format.Weight, format.Italic), Math.Max(0, runs.Count - 1), 0, 1);
        text = own;
    }

    /// <summary>Breaks the text at that size; the answer is the room that it takes.</summary>
    public Vector2 Break(List<TextLine> lines, float width, float fontSize, in TextFormat format)
    {
        lines.Clear();
        HasBrokenWord = false;
        var size = Vector2.Zero;
        var limit = width / fontSize + 1e-3f;
        var first = 0;
        while (first < count)
        {
            var end = FindEnd(first, limit);
            Add(Measure(first, end, fontSize, format));
            first = end;
        }

        // An empty line follows a line break at the text's end.
        if (count > 0 && IsNewLine(count - 1))
            Add(Measure(count, count, fontSize, format));
        return size;

        void Add(TextLine line)
        {
            lines.Add(line);
            size = new Vector2(Math.Max(size.X, line.Width), size.Y + line.Height);
        }
    }

    /// <summary>Takes glyphs off the end until the line has that width.</summary>
    public TextLine Shorten(in TextLine line, float width, float fontSize, bool withDots)
    {
        var room = width / fontSize - (withDots ? glyphs[Dots].Advance : 0);
        var (end, used) = (line.First, 0f);
        while (end < line.End && used + glyphs[end].Advance <= room)
            used += glyphs[end++].Advance;
        while (end > line.First && IsBlank(end - 1))
            used -= glyphs[--end].Advance;
        return line with { End = end, Width = (used + (withDots ? glyphs[Dots].Advance : 0)) * fontSize, Dots = withDots };
    }

    /// <summary>The last character before which a caret stands on this line.</summary>
    public int LastChar(in TextLine line) => line.End >= count && (line.End == line.First || !IsNewLine(line.End - 1))
        ? text.Length
        : glyphs[Math.Max(line.First, line.End - 1)].Char;

    public float OffsetOf(in TextLine line, int index, float fontSize)
    {
        var x = 0f;
        for (var i = line.First; i < line.End && glyphs[i].Char < index; i++)
            x += glyphs[i].Advance;
        return x * fontSize;
    }

    public int IndexAt(in TextLine line, float x, float fontSize)
    {
        var at = 0f;
        for (var i = line.First; i < line.End; i++)
        {
            var advance = glyphs[i].Advance * fontSize;
            if (x < at + advance / 2 || IsNewLine(i))
                return glyphs[i].Char;
            at += advance;
        }

        // Behind the blank at which a line was broken, the caret would stand on the next one.
        return line.End < count && !IsBlank(line.End - 1) ? glyphs[line.End].Char : LastChar(line);
    }

    void ShapeRun(int run, int start, int end)
    {
        var style = runs[run].Style;
        var face = FontFace.Of(style.Weight, style.Italic);
        if (style.Sprite is { } sprite)
        {
            var width = PictureHeight * style.Size * sprite.Rect.Width / sprite.Rect.Height;
            glyphs.Add(new Glyph(0, start, run, face, width, Vector2.Zero));
            return;
        }

        // Letters that the font lacks come from another one.
        for (var from = start; from < end;)
        {
            var (own, depth) = (face.For(CodeAt(from)), direction.DepthAt(from));
            var to = from + LengthAt(from);
            while (to < end && (IsJoiner(to) || face.For(CodeAt(to)) == own) && direction.DepthAt(to) == depth)
                to += LengthAt(to);
            var first = glyphs.Count;
            ShapeWith(own, run, from, to - from, runsLeft: depth == 1);
            if (depth == 1)
                glyphs.Reverse(first, glyphs.Count - first);
            from = to;
        }
    }

    void ShapeWith(FontFace face, int run, int start, int length, bool runsLeft = false)
    {
        face.Shape(text, start, length, runsLeft, Buffer);
        var style = runs[run].Style;
        var unit = style.Size / face.UnitsPerEm;
        var infos = Buffer.GetGlyphInfoSpan();
        var positions = Buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            var at = (int)infos[i].Cluster;
            var isControl = text[at] is '\n' or '\r';
            glyphs.Add(new Glyph(
                (ushort)infos[i].Codepoint, at, run, face,
                isControl ? 0 : positions[i].XAdvance * unit,
                new Vector2(positions[i].XOffset, positions[i].YOffset) * unit));
        }
    }

    /// <summary>The glyph after the last one on the line that begins at <paramref name="first"/>.</summary>
    int FindEnd(int first, float limit)
    {
        var (width, chance) = (0f, -1);
        for (var i = first; i < count; i++)
        {
            if (IsNewLine(i))
                return i + 1;
            width += glyphs[i].Advance;
            if (width > limit && !IsBlank(i) && i > first)
            {
                if (chance > first)
                    return chance;
                HasBrokenWord = true;
                return i;
            }

            if (MayBreakAfter(i))
                chance = i + 1;
        }

        return count;
    }

    TextLine Measure(int first, int end, float fontSize, in TextFormat format)
    {
        var visible = end;
        while (visible > first && (IsNewLine(visible - 1) || IsBlank(visible - 1)))
            visible--;
        var (width, tallest, side) = (0f, 0f, (int?)null);
        for (var i = first; i < visible; i++)
        {
            width += glyphs[i].Advance;
            var style = StyleOf(i);
            tallest = Math.Max(tallest, style.Size);
            side ??= style.Side;
        }

        var face = FontFace.Of(format.Weight, format.Italic);
        var height = (tallest == 0 ? 1 : tallest) * (face.Ascent + face.Descent) * fontSize;
        return new TextLine(first, end, width * fontSize, height) { Side = side };
    }

    bool IsNewLine(int glyph) => text[glyphs[glyph].Char] == '\n';

    // No-break spaces are no chance to break and stay visible.
    bool IsBlank(int glyph) => text[glyphs[glyph].Char] is ' ' or '\t' or '\r' or '\u2009';

    bool MayBreakAfter(int glyph)
    {
        if (StyleOf(glyph).KeepsTogether || IsEndMark(glyph + 1))
            return false;
        var character = text[glyphs[glyph].Char];
        return IsBlank(glyph) || character is '-' or '–' or '—' or '\u200B' or >= '\u3000' and < '\uE000';
    }

    /// <summary>French sets a space before these; still none of them begins a line.</summary>
    bool IsEndMark(int glyph) => glyph < count && text[glyphs[glyph].Char] is '!' or '?' or ':' or ';' or '»';

    /// <summary>Unseen, these shape the letters or emoji beside them, and only within one font.</summary>
    bool IsJoiner(int at) => text[at] is '\u200C' or '\u200D' or '\uFE0F';

    int CodeAt(int at) => char.IsSurrogatePair(text, at) ? char.ConvertToUtf32(text, at) : text[at];

    int LengthAt(int at) => char.IsSurrogatePair(text, at) ? 2 : 1;
}
