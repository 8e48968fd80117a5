using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// A text on a canvas. Tags in the text change its look: size, color, alpha, gradient, b, i, align, sup, sub, voffset,
/// nobr, br, material and sprite.
/// </summary>
public sealed class TextLabel : Graphic, ILayoutElement, IText
{
    /// <summary>Nobody reads more in one, and setting millions of letters would hold up the frame for hours.</summary>
    const int LongestText = 50_000;

    readonly TextBlock block = new();
    string text = "";
    float fontSize = 36;
    FontWeight weight;
    bool italic;
    TextAlignment alignment;
    bool autoSize;
    float minSize = 18;
    float maxSize = 72;
    bool wrapping = true;
    TextOverflow overflow;
    TextShadow? shadow;
    TextGradient? gradient;
    ITextSpriteSheet? spriteAsset;
    bool richText = true;

    public string Text { get => text; set => SetSized(ref text, value is { Length: > LongestText } ? value[..LongestText] : value ?? ""); }

    public float FontSize { get => fontSize; set => SetSized(ref fontSize, value); }

    public FontWeight Weight { get => weight; set => SetSized(ref weight, value); }

    public bool Italic { get => italic; set => SetSized(ref italic, value); }

    public TextAlignment Alignment { get => alignment; set => Set(ref alignment, value); }

    /// <summary>Takes the largest size from <see cref="MinSize"/> to <see cref="MaxSize"/> at which the text fits.</summary>
    public bool AutoSize { get => autoSize; set => SetSized(ref autoSize, value); }

    public float MinSize { get => minSize; set => SetSized(ref minSize, value); }

    public float MaxSize { get => maxSize; set => SetSized(ref maxSize, value); }

    public bool Wrapping { get => wrapping; set => SetSized(ref wrapping, value); }

    /// <summary>What happens to text that finds no room.</summary>
    public TextOverflow Overflow { get => overflow; set => Set(ref overflow, value); }

    public TextShadow? Shadow { get => shadow; set => Set(ref shadow, value); }

    /// <summary>In place of the one colour, of which only the alpha then counts.</summary>
    public TextGradient? Gradient { get => gradient; set => SetSized(ref gradient, value); }

    /// <summary>Whether tags in the text are read; off for what players have written.</summary>
    public bool RichText { get => richText; set => SetSized(ref richText, value); }

    public ITextSpriteSheet? SpriteAsset { get => spriteAsset; set => SetSized(ref spriteAsset, value); }

    /// <summary>The size of the text when nothing limits its width.</summary>
    public Vector2 PreferredSize => Block.Measure(float.PositiveInfinity);

    /// <summary>The size at which the text is shown, also when it chose that itself.</summary>
    public float ShownSize => Placed.FontSize;

    /// <summary>True when a part of the text found no room and was left out.</summary>
    public bool IsCut => Placed.IsCut;

    public float MinWidth => 0;
    public float PreferredWidth => MathF.Ceiling(PreferredSize.X);
    public float FlexibleWidth => -1;
    public float MinHeight => 0;
    /// <summary>The height of the text, wrapped to the width that the rectangle has.</summary>
    public float PreferredHeight => MathF.Ceiling(Block.Measure(wrapping ? RectTransform.Width : float.PositiveInfinity).Y);
    public float FlexibleHeight => -1;
    public int LayoutPriority => 0;

    protected internal override Rect? DrawnArea => Placed.Area;

    /// <summary>The place before the character of that index in local units (for a caret): its lower end and the line's height.</summary>
    public (Vector2 Position, float Height) GetCaret(int index) => Placed.GetCaret(index);

    /// <summary>The index of the character boundary nearest to a point in local units.</summary>
    public int GetIndexAt(Vector2 local) => Placed.GetIndexAt(local);

    public override void Draw(DrawContext context) => Placed.Draw(context, Color, shadow);

    TextBlock Placed
    {
        get
        {
            var ready = Block;
            ready.Place(RectTransform.Rect);
            return ready;
        }
    }

    TextBlock Block
    {
        get
        {
            block.Take(new TextFormat(text, fontSize, weight, alignment)
            {
                Italic = italic,
                RichText = richText,
                Wrapping = wrapping,
                Overflow = overflow,
                Gradient = gradient,
                SpriteAsset = spriteAsset,
                AutoSize = autoSize ? (minSize, maxSize) : null,
            });
            return block;
        }
    }
}
