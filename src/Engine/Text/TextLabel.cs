using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// A text on a canvas. Tags in the text change its look: size, color, b, i, align, sup, gradient and sprite.
/// </summary>
public sealed class TextLabel : Graphic, ILayoutElement, IText
{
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
    float lineSpacing = 1;
    TextShadow? shadow;
    bool richText = true;

    public string Text { get => text; set => Set(ref text, value ?? ""); }

    public float FontSize { get => fontSize; set => Set(ref fontSize, value); }

    public FontWeight Weight { get => weight; set => Set(ref weight, value); }

    public bool Italic { get => italic; set => Set(ref italic, value); }

    public TextAlignment Alignment { get => alignment; set => Set(ref alignment, value); }

    /// <summary>Takes the largest size from <see cref="MinSize"/> to <see cref="MaxSize"/> at which the text fits.</summary>
    public bool AutoSize { get => autoSize; set => Set(ref autoSize, value); }

    public float MinSize { get => minSize; set => Set(ref minSize, value); }

    public float MaxSize { get => maxSize; set => Set(ref maxSize, value); }

    public bool Wrapping { get => wrapping; set => Set(ref wrapping, value); }

    /// <summary>What happens to text that finds no room.</summary>
    public TextOverflow Overflow { get => overflow; set => Set(ref overflow, value); }

    /// <summary>A factor on the distance of the lines.</summary>
    public float LineSpacing { get => lineSpacing; set => Set(ref lineSpacing, value); }

    public TextShadow? Shadow { get => shadow; set => Set(ref shadow, value); }

    /// <summary>Whether tags in the text are read; off for what players have written.</summary>
    public bool RichText { get => richText; set => Set(ref richText, value); }

    /// <summary>The size of the text when nothing limits its width.</summary>
    public Vector2 PreferredSize => Vector2.Zero;

    public float MinWidth => 0;
    public float PreferredWidth => PreferredSize.X;
    public float FlexibleWidth => -1;
    public float MinHeight => 0;
    /// <summary>The height of the text, wrapped to the width that the rectangle has.</summary>
    public float PreferredHeight => PreferredSize.Y;
    public float FlexibleHeight => -1;
    public int LayoutPriority => 0;
    public void CalculateHorizontal() { }
    public void CalculateVertical() { }

    /// <summary>The place before the character of that index in local units (for a caret): its lower end and the line's height.</summary>
    public (Vector2 Position, float Height) GetCaret(int index) => default;

    /// <summary>The index of the character boundary nearest to a point in local units.</summary>
    public int GetIndexAt(Vector2 local) => 0;

    public override void Draw(DrawContext context) { }
}
