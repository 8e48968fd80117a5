namespace Harbinet.Engine;

/// <summary>A text in the world, sorted like a sprite. It fills its object's rectangle as a <see cref="TextLabel"/> does.</summary>
public class TextRenderer : Renderer, IText
{
    readonly TextBlock block = new();
    string text = "";
    Color color = Color.White;
    float fontSize = 36;
    FontWeight weight;
    bool italic;
    TextAlignment alignment;
    bool wrapping = true;
    TextShadow? shadow;

    public string Text { get => text; set => Set(ref text, value ?? ""); }

    public virtual Color Color { get => color; set => Set(ref color, value); }

    public float FontSize { get => fontSize; set => Set(ref fontSize, value); }

    public FontWeight Weight { get => weight; set => Set(ref weight, value); }

    public bool Italic { get => italic; set => Set(ref italic, value); }

    public TextAlignment Alignment { get => alignment; set => Set(ref alignment, value); }

    public bool Wrapping { get => wrapping; set => Set(ref wrapping, value); }

    public TextShadow? Shadow { get => shadow; set => Set(ref shadow, value); }

    public override Rect LocalBounds => text.Length == 0 ? default : Placed.Area;

    protected internal override void Draw(DrawContext context) => Placed.Draw(context, color, shadow);

    TextBlock Placed
    {
        get
        {
            block.Take(new TextFormat(text, fontSize, weight, alignment) { Italic = italic, RichText = true, Wrapping = wrapping });
            block.Place(SceneObject.RectTransform?.Rect ?? default);
            return block;
        }
    }
}
