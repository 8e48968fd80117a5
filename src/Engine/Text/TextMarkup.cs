using System.Globalization;
using System.Text;

namespace Harbinet.Engine;

/// <summary>How a stretch of text differs from the text's own look.</summary>
readonly record struct TextRunStyle(float Size, FontWeight Weight, bool Italic)
{
    /// <summary>Up from the baseline, as a share of the text's font size.</summary>
    public float Raise { get; init; }
    public Color? Color { get; init; }
    public float Alpha { get; init; } = 1;
    public TextGradient? Gradient { get; init; }
    /// <summary>-1 left, 0 centre, 1 right.</summary>
    public int? Side { get; init; }
    public bool KeepsTogether { get; init; }
    public Sprite? Sprite { get; init; }
    public Material? Material { get; init; }
}

/// <param name="Start">The first character in the plain text; the run reaches to the next one's start.</param>
readonly record struct TextRun(int Start, TextRunStyle Style);

/// <summary>Reads the tags in a text. What isn't a known tag stays as it is written.</summary>
static class TextMarkup
{
    /// <summary>Stands in the plain text for a picture.</summary>
    public const char Picture = '\uFFFC';

    /// <summary>Shows as an opening bracket that begins no tag.</summary>
    public const string EscapedBracket = "<lt>";

    /// <summary>Otherwise the rest of the text would be looked through anew for each bracket.</summary>
    const int LongestTag = 200;

    static readonly Dictionary<string, Color> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = Color.White, ["black"] = Color.Black, ["red"] = Color.Hex("FF0000"), ["green"] = Color.Hex("008000"),
        ["blue"] = Color.Hex("0000FF"), ["yellow"] = Color.Hex("FFEB04"),
        ["orange"] = Color.Hex("FF8000"), ["purple"] = Color.Hex("A020F0"),
        ["teal"] = Color.Hex("008080"), ["grey"] = Color.Hex("808080"), ["gray"] = Color.Hex("808080"), ["lightblue"] = Color.Hex("ADD8E6"),
    };

    /// <summary>Absolute sizes in the text are measured against the format's font size.</summary>
    public static string Read(in TextFormat format, TextRunStyle plain, List<TextRun> runs)
    {
        var text = format.Text;
        runs.Clear();
        runs.Add(new TextRun(0, plain));
        if (!text.Contains('<'))
            return text;

        var result = new StringBuilder(text.Length);
        var open = new Stack<(string Tag, TextRunStyle Before)>();
        var style = plain;
        for (var i = 0; i < text.Length; i++)
        {
            if (text.AsSpan(i).StartsWith(EscapedBracket))
            {
                result.Append('<');
                i += EscapedBracket.Length - 1;
                continue;
            }

            var end = text[i] == '<' ? text.IndexOf('>', i, Math.Min(LongestTag, text.Length - i)) : -1;
            if (end < 0 || !TryRead(text[(i + 1)..end], result, open, ref style, format, out var single))
            {
                result.Append(text[i]);
                continue;
            }

            i = end;
            Begin(result.Length, style with { Sprite = single });
            if (single is null)
                continue;
            result.Append(Picture);
            Begin(result.Length, style);
        }

        return result.ToString();

        void Begin(int at, TextRunStyle now)
        {
            if (runs[^1].Start == at)
                runs[^1] = new TextRun(at, now);
            else
                runs.Add(new TextRun(at, now));
        }
    }

    static bool TryRead(
        string tag, StringBuilder result, Stack<(string, TextRunStyle Before)> open, ref TextRunStyle style,
        in TextFormat format, out Sprite? sprite)
    {
        sprite = null;
        if (tag.StartsWith('/'))
            return Close(tag[1..], open, ref style);

        var split = tag.IndexOfAny(['=', ' ']);
        var name = (split < 0 ? tag : tag[..split]).ToLowerInvariant();
        var value = split < 0 ? "" : tag[(split + 1)..].Trim().Trim('"');
        var before = style;
        switch (name)
        {
            case "br":
                result.Append('\n');
                return true;
            case "sprite":
                // <sprite=3>, <sprite name="coins"> and <sprite index=3> all name one.
                var named = value.IndexOf('=');
                var key = named < 0 ? value : value[(named + 1)..].Trim('"').Split('"', ' ')[0];
                sprite = format.SpriteAsset?.GetSprite(key) ?? TextSprites.Find(key);
                return sprite is not null;
            case "b":
                style = style with { Weight = style.Weight >= FontWeight.Bold ? FontWeight.ExtraBold : FontWeight.Bold };
                break;
            case "i":
                style = style with { Italic = true };
                break;
            case "nobr":
                style = style with { KeepsTogether = true };
                break;
            case "sup":
                style = style with { Size = style.Size * 0.6f, Raise = style.Raise + style.Size * 0.34f };
                break;
            case "sub":
                style = style with { Size = style.Size * 0.6f, Raise = style.Raise - style.Size * 0.12f };
                break;
            case "size" when Length(value, style.Size, format.FontSize) is { } size and > 0:
                style = style with { Size = size };
                break;
            case "voffset" when Length(value, 1, format.FontSize) is { } raise:
                style = style with { Raise = raise };
                break;
            case "color" when ColorOf(value) is { } color:
                style = style with { Color = color, Gradient = null };
                break;
            case "alpha" when byte.TryParse(value.TrimStart('#'), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var alpha):
                style = style with { Alpha = alpha / 255f };
                break;
            case "gradient" when TextGradients.Find(value) is { } preset:
                style = style with { Gradient = preset };
                break;
            case "gradient" when value.Split(',') is [var top, var bottom] && ColorOf(top) is { } from && ColorOf(bottom) is { } to:
                style = style with { Gradient = new(from, to) };
                break;
            case "material" when Material.Find(value) is { } material:
                style = style with { Material = material };
                break;
            case "align" when value.ToLowerInvariant() is "left" or "center" or "right":
                style = style with { Side = char.ToLowerInvariant(value[0]) switch { 'l' => -1, 'c' => 0, _ => 1 } };
                break;
            default:
                if (!tag.StartsWith('#') || ColorOf(tag) is not { } hex)
                    return false;
                (name, style) = ("color", style with { Color = hex, Gradient = null });
                break;
        }

        open.Push((name, before));
        return true;
    }

    /// <summary>Ends the innermost open tag of that name and everything opened within it.</summary>
    static bool Close(string name, Stack<(string Tag, TextRunStyle Before)> open, ref TextRunStyle style)
    {
        name = name.ToLowerInvariant();
        if (!open.Any(entry => entry.Tag == name))
            return false;
        string closed;
        do
            (closed, style) = open.Pop();
        while (closed != name);
        return true;
    }

    /// <summary>"120%", "0.1em", "+4", "-3" or "30", as a share of the text's font size.</summary>
    static float? Length(string value, float current, float fontSize)
    {
        var (digits, unit) = value.EndsWith('%') ? (value[..^1], current / 100)
            : value.EndsWith("em") ? (value[..^2], 1)
            : (value, 1 / fontSize);
        if (!float.TryParse(digits, NumberStyles.Float, CultureInfo.InvariantCulture, out var number))
            return null;
        return value.StartsWith('+') ? current + number * unit : number * unit;
    }

    static Color? ColorOf(string value)
    {
        value = value.Trim().Trim('"');
        if (Names.TryGetValue(value, out var named))
            return named;
        if (value is ['#', var r, var g, var b])
            value = $"#{r}{r}{g}{g}{b}{b}";
        try
        {
            return Color.Hex(value);
        }
        catch (FormatException)
        {
            return null;
        }
    }
}
