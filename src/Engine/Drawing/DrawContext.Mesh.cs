using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

public sealed partial class DrawContext
{
    /// <summary>Draws triangles with their colours, over the texture when there is one.</summary>
    public void DrawMesh(Mesh mesh, Texture? texture, Color color)
    {
        var parts = mesh.Prepared(2 / (scaleX + scaleY));
        if (parts.Count == 0)
            return;
        SKShader? shader = null;
        if (texture.IsPresent() && mesh.Uv.Length == mesh.VertexCount)
        {
            var size = mesh.TextureSize;
            if (texture.ImageFor(size.X * scaleX, size.Y * scaleY, still) is not { } image)
                return;
            shader = mesh.ShaderFor(image);
        }

        SetPaint(color, tinted: true);
        paint.Shader = shader;
        // The soft rim lies a pixel or two outside.
        var rim = new Vector2(8 / (scaleX + scaleY));
        Mark(Rect.FromMinMax(mesh.Bounds.Min - rim, mesh.Bounds.Max + rim), (parts[0], shader));
        var target = Placed;
        foreach (var part in parts)
            target.DrawVertices(part, SKBlendMode.Modulate, paint);
        paint.Shader = null;
    }
}
