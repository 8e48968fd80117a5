using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>Everything about a text but its place.</summary>
readonly record struct TextFormat(string Text, float FontSize, FontWeight Weight, TextAlignment Alignment)
{
    public bool Italic { get; init; }
    public bool RichText { get; init; }
    public bool Wrapping { get; init; }
    public TextOverflow Overflow { get; init; }
    public TextGradient? Gradient { get; init; }
    public ITextSpriteSheet? SpriteAsset { get; init; }
    /// <summary>The sizes between which the text may choose; null keeps it at its own.</summary>
    public (float Min, float Max)? AutoSize { get; init; }
}

/// <summary>
/// Sets a text into a rectangle: shapes its letters, breaks lines, finds the size and place, and keeps what is to be
/// drawn until something changes.
/// </summary>
sealed class TextBlock
{
    /// <summary>A stretch of one line in one look, drawn with one call.</summary>
    sealed record Piece(SKTextBlob? Letters, TextRunStyle Style, Rect Area)
    {
        public SKShader? Gradient { get; set; }
    }

    readonly ShapedText shaped = new();
    readonly List<TextLine> lines = [];
    readonly List<Piece> pieces = [];
    TextFormat format;
    Rect rect;
    bool isPlaced;
    (float Width, Vector2 Size)? measured;

    /// <summary>The size that the text really has.</summary>
    public float FontSize { get; private set; }

    /// <summary>What the letters cover, with room for accents and shadows.</summary>
    public Rect Area { get; private set; }

    /// <summary>True when a part of the text found no room.</summary>
    public bool IsCut { get; private set; }

    public void Take(in TextFormat value)
    {
        if (format == value)
            return;
        if (format.Text != value.Text || format with { Alignment = value.Alignment, AutoSize = value.AutoSize } != value)
            shaped.Shape(value);
        format = value;
        isPlaced = false;
        measured = null;
    }

    /// <summary>The size of the text within a width.</summary>
    public Vector2 Measure(float width)
    {
        if (measured is { } known && known.Width == width)
            return known.Size;
        var size = shaped.Break(lines, format.Wrapping ? width : float.PositiveInfinity, format.AutoSize?.Max ?? format.FontSize, format);
        isPlaced = false;
        measured = (width, size);
        return size;
    }

    public void Place(Rect into)
    {
        if (isPlaced && rect == into)
            return;
        (rect, isPlaced) = (into, true);
        Forget();
        FontSize = ChooseSize();
        Break(FontSize);
        IsCut = Cut();

        var total = 0f;
        foreach (var line in lines)
            total += line.Height;
        var baseline = FirstBaseline(total);
        var area = default(Rect?);
        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            if (i > 0)
                baseline -= line.Height;
            var left = (line.Side ?? Side) switch
            {
                < 0 => rect.XMin,
                0 => rect.Center.X - line.Width / 2,
                _ => rect.XMax - line.Width,
            };
            AddPieces(line, left, baseline);
            var box = new Rect(left, baseline - line.Height / 2, line.Width, line.Height * 1.5f);
            area = area is { } one ? Rect.FromMinMax(Vector2.Min(one.Min, box.Min), Vector2.Max(one.Max, box.Max)) : box;
            lines[i] = line with { Left = left, Baseline = baseline };
        }

        Area = area ?? default;
    }

    public void Draw(DrawContext context, Color color, TextShadow? shadow)
    {
        if (shadow is { } under)
            foreach (var piece in pieces)
                if (piece.Letters is not null)
                    context.DrawText(piece.Letters, new Vector2(0, -under.Offset * FontSize),
                        under.Color.WithAlpha(under.Color.A * color.A * piece.Style.Alpha), null);
        var plain = context.Material;
        foreach (var piece in pieces)
        {
            context.Material = piece.Style.Material ?? plain;
            var own = piece.Style.Color is { } set ? set.WithAlpha(set.A * color.A) : color;
            own = own.WithAlpha(own.A * piece.Style.Alpha);
            if (piece.Letters is null)
                context.DrawSprite(piece.Style.Sprite!, piece.Area, Color.White.WithAlpha(own.A));
            else
                context.DrawText(piece.Letters, Vector2.Zero, piece.Gradient is null ? own : Color.White.WithAlpha(own.A), piece.Gradient);
        }

        context.Material = plain;
    }

    /// <summary>The place before a character: its lower end and the line's height.</summary>
    public (Vector2 Position, float Height) GetCaret(int index)
    {
        if (lines.Count == 0)
            return (
                new Vector2(Side switch { < 0 => rect.XMin, 0 => rect.Center.X, _ => rect.XMax }, FirstBaseline(0) - FontSize * 0.22f),
                FontSize * 1.2f);
        var line = lines[^1];
        foreach (var candidate in lines)
            if (index <= shaped.LastChar(candidate))
            {
                line = candidate;
                break;
            }

        return (new Vector2(line.Left + shaped.OffsetOf(line, index, FontSize), line.Baseline - FontSize * 0.22f), FontSize * 1.2f);
    }

    public int GetIndexAt(Vector2 local)
    {
        if (lines.Count == 0)
            return 0;
        var line = lines[0];
        foreach (var candidate in lines)
            if (local.Y < candidate.Baseline + candidate.Height * 0.75f)
                line = candidate;
        return shaped.IndexAt(line, local.X - line.Left, FontSize);
    }

    int Side => format.Alignment switch
    {
        TextAlignment.UpperLeft or TextAlignment.MiddleLeft or TextAlignment.LowerLeft or TextAlignment.CapitalLeft => -1,
        TextAlignment.UpperRight or TextAlignment.MiddleRight or TextAlignment.LowerRight or TextAlignment.CapitalRight => 1,
        _ => 0,
    };

    float FirstBaseline(float total)
    {
        var face = FontFace.Of(format.Weight, format.Italic);
        var (ascent, descent) = (face.Ascent * FontSize, face.Descent * FontSize);
        // From the first baseline down to the last.
        var reach = lines.Count == 0 ? 0 : total - lines[0].Height;
        return format.Alignment switch
        {
            TextAlignment.UpperLeft or TextAlignment.UpperCenter or TextAlignment.UpperRight => rect.YMax - ascent,
            TextAlignment.LowerLeft or TextAlignment.LowerCenter or TextAlignment.LowerRight => rect.YMin + descent + reach,
            TextAlignment.CapitalLeft or TextAlignment.CapitalCenter or TextAlignment.CapitalRight =>
                rect.Center.Y + (reach - face.CapHeight * FontSize) / 2,
            _ => rect.Center.Y + (reach + descent - ascent) / 2,
        };
    }

    /// <summary>The air of the last line may reach a little past the rectangle.</summary>
    float UsableHeight => rect.Height * 1.02f + 0.01f;

    Vector2 Break(float size) => shaped.Break(lines, format.Wrapping ? rect.Width : float.PositiveInfinity, size, format);

    float ChooseSize()
    {
        if (format.AutoSize is not var (min, max))
            return format.FontSize;
        if (Fits(max))
            return max;
        // Halving to a quarter of a unit: finer steps can't be seen.
        var (low, high) = (min, max);
        while (high - low > 0.25f)
        {
            var middle = (low + high) / 2;
            if (Fits(middle))
                low = middle;
            else
                high = middle;
        }

        return low;

        bool Fits(float size)
        {
            var needed = Break(size);
            return needed.X <= rect.Width + 0.01f && needed.Y <= UsableHeight && !shaped.HasBrokenWord;
        }
    }

    /// <summary>Drops what finds no room, when the text asks for that.</summary>
    bool Cut()
    {
        if (format.Overflow == TextOverflow.Overflow || lines.Count == 0)
            return false;
        var (height, fitting) = (0f, 0);
        foreach (var line in lines)
        {
            height += line.Height;
            if (fitting > 0 && height > UsableHeight)
                break;
            fitting++;
        }

        var dropsLines = fitting < lines.Count;
        if (dropsLines)
            lines.RemoveRange(fitting, lines.Count - fitting);
        var last = lines[^1];
        if (!dropsLines && last.Width <= rect.Width + 0.01f)
            return false;
        lines[^1] = shaped.Shorten(last, rect.Width, FontSize, withDots: format.Overflow == TextOverflow.Ellipsis);
        return true;
    }

    void AddPieces(in TextLine line, float left, float baseline)
    {
        var x = left;
        var order = shaped.FromLeft(line);
        for (var from = 0; from < order.Length;)
        {
            var to = from + 1;
            while (to < order.Length && shaped.AreAlike(order[from], order[to]))
                to++;
            x = AddPiece(order[from..to], x, baseline);
            from = to;
        }
    }

    float AddPiece(ReadOnlySpan<int> places, float x, float baseline)
    {
        var glyphs = shaped.Glyphs;
        var first = places[0];
        var style = shaped.StyleOf(first);
        var size = style.Size * FontSize;
        baseline += style.Raise * FontSize;
        if (style.Sprite is { } sprite)
        {
            var width = glyphs[first].Advance * FontSize;
            var height = ShapedText.PictureHeight * size;
            var middle = baseline + glyphs[first].Face.CapHeight * size / 2;
            pieces.Add(new Piece(null, style, new Rect(x, middle - height / 2, width, height)));
            return x + width;
        }

        var start = x;
        var ids = new ushort[places.Length];
        var points = new SKPoint[places.Length];
        for (var i = 0; i < places.Length; i++)
        {
            var glyph = glyphs[places[i]];
            ids[i] = glyph.Id;
            points[i] = new SKPoint(x + glyph.Offset.X * FontSize, -(baseline + glyph.Offset.Y * FontSize));
            x += glyph.Advance * FontSize;
        }

        using var font = new SKFont(glyphs[first].Face.Typeface, size)
        {
            Subpixel = true,
            Hinting = SKFontHinting.None,
            Edging = SKFontEdging.Antialias,
        };
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(ids, font, points);
        if (builder.Build() is not { } letters)
            return x;
        var piece = new Piece(letters, style, new Rect(start, baseline, x - start, size));
        if (style.Gradient is { Along: { } along })
            piece.Gradient = SKShader.CreateLinearGradient(
                new SKPoint(start, 0), new SKPoint(x, 0), [.. along.Select(static color => color.ToSkia())], SKShaderTileMode.Clamp);
        else if (style.Gradient is var (top, bottom))
            piece.Gradient = SKShader.CreateLinearGradient(
                new SKPoint(0, -(baseline + glyphs[first].Face.CapHeight * size)), new SKPoint(0, -baseline),
                [top.ToSkia(), bottom.ToSkia()], SKShaderTileMode.Clamp);
        pieces.Add(piece);
        return x;
    }

    void Forget()
    {
        foreach (var piece in pieces)
        {
            piece.Letters?.Dispose();
            piece.Gradient?.Dispose();
        }

        pieces.Clear();
    }
}
