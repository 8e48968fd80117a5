using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// What a graphic or renderer draws with. Lengths are the object's local units, y up; the canvas's matrix is set
/// accordingly before each object draws.
/// </summary>
public sealed class DrawContext
{
    /// <summary>For drawing that the other members don't offer. Leave its matrix and clip as they were.</summary>
    public SKCanvas Canvas { get; internal set; } = null!;

    /// <summary>The canvas groups' alphas multiplied; the members here apply it themselves.</summary>
    public float Alpha { get; internal set; } = 1;

    /// <summary>From local units to real pixels (y down).</summary>
    public Matrix3x2 LocalToPixels { get; internal set; } = Matrix3x2.Identity;

    /// <summary>Stretches the whole sprite over a rectangle.</summary>
    public void DrawSprite(Sprite sprite, Rect into, Color color) { }

    /// <summary>A sprite in its own size times <paramref name="scale"/>, its pivot at <paramref name="position"/>, turned by degrees.</summary>
    public void DrawSprite(Sprite sprite, Vector2 position, Vector2 scale, float degrees, Color color) { }

    public void FillRect(Rect rect, Color color) { }

    public void DrawMesh(Mesh mesh, Texture? texture, Color color) { }
}
