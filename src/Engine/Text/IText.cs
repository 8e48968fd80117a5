namespace Harbinet.Engine;

/// <summary>What a text on a canvas and one in the world have in common.</summary>
public interface IText
{
    string Text { get; set; }
    Color Color { get; set; }
    float FontSize { get; set; }
    FontWeight Weight { get; set; }
    bool Italic { get; set; }
    TextAlignment Alignment { get; set; }
}
