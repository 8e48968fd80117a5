namespace Harbinet.Engine;

/// <summary>What a text on a canvas and one in the world have in common.</summary>
public interface IText
{
    string Text { get; set; }
}
