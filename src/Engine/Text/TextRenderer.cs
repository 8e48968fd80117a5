namespace Harbinet.Engine;

/// <summary>A text in the world, sorted like a sprite. It fills its object's rectangle as a <see cref="TextLabel"/> does.</summary>
public class TextRenderer : Renderer, IText
{
    string text = "";
    Color color = Color.White;
    float fontSize = 36;
    FontWeight weight;
    bool italic;
    TextAlignment alignment;

    public string Text { get => text; set => Set(ref text, value ?? ""); }

    public virtual Color Color { get => color; set => Set(ref color, value); }

    public float FontSize { get => fontSize; set => Set(ref fontSize, value); }

    public FontWeight Weight { get => weight; set => Set(ref weight, value); }

    public bool Italic { get => italic; set => Set(ref italic, value); }

    public TextAlignment Alignment { get => alignment; set => Set(ref alignment, value); }

    public override Rect LocalBounds => SceneObject.RectTransform?.Rect ?? default;

    protected internal override void Draw(DrawContext context) { }

    static void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        World.NeedsDrawing();
    }
}
