namespace Harbinet.Ui;

public static partial class Kit
{
    /// <summary>One line or paragraph that fills its parent. Long text shrinks first, then wraps.</summary>
    public static Element Text(
        string text,
        float size = Theme.BodyText,
        Color? color = null,
        FontWeight weight = FontWeight.Bold,
        TextAlignment align = TextAlignment.CapitalCenter,
        bool wrap = false) => parent =>
    {
        var shown = SceneObject.Rect("Text", parent);
        shown.RectTransform!.Stretch();
        shown.AddComponent<TextLabel>(label =>
        {
            label.Text = text;
            label.FontSize = label.MaxSize = size;
            label.MinSize = MathF.Min(size, MathF.Max(Theme.SmallestText, size * 0.6f));
            label.AutoSize = true;
            label.Wrapping = wrap;
            label.Overflow = TextOverflow.Ellipsis;
            label.Weight = weight;
            label.Alignment = align;
            label.Color = color ?? Theme.Ink;
            label.RaycastTarget = false;
        });
        return shown;
    };

    /// <summary>Gives all texts the size of the one that has most to say.</summary>
    public static void ShareTextSize(TextLabel[] texts, float largest)
    {
        Array.ForEach(texts, text => text.MaxSize = largest);
        var size = texts.Min(static text => text.ShownSize);
        Array.ForEach(texts, text => text.MaxSize = size);
    }

    /// <summary>White text on a colour, with the hard shadow that keeps it readable.</summary>
    public static Element WhiteText(
        string text,
        float size = Theme.BodyText,
        FontWeight weight = FontWeight.ExtraBold,
        TextAlignment align = TextAlignment.CapitalCenter,
        Color? color = null,
        Color? shadow = null) =>
        Text(text, size, color ?? Color.White, weight, align).Do(built =>
            built.GetComponent<TextLabel>()!.Shadow = shadow is { } own ? new TextShadow(own) : Theme.WhiteTextShadow);
}
