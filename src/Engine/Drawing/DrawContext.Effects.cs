/*
 * Paints a picture through a material's runtime shader, always in a unit square with y up that the
 * canvas matrix stretches over the target rectangle. The shader is first built from the material's
 * values, which also yields a hash of them for the mark; then the shared paint is set, the mark is
 * left and the square is drawn. If the material moves the corners, a grid of triangles takes the
 * place of the plain square.
 */
using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>Drawing with a material's own shader.</summary>
public sealed partial class DrawContext
{
    /// <summary>A picture whose corners are moved is drawn in so many strips each way, as its triangles alone would fold it.</summary>
    const int WarpSteps = 8;

    /// <param name="picture">The picture's pixels, spread over the unit square with y up.</param>
    void DrawEffect(Material material, SKImage image, SKShader picture, Rect into, Color color)
    {
        using var shader = ShaderOf(material, material.Effect!, picture, into, out var values);
        SetPaint(color, tinted: true);
        var (left, right) = (CornersOf("_VertexOffsetL"), CornersOf("_VertexOffsetR"));
        // No corner moves further than the length of the vector that holds its offset, so the sum
        // of both lengths covers the whole warped picture.
        var reach = new Vector2(left.Length() + right.Length());
        // A mirrored rectangle has negative sizes, so the corners are sorted before use: X 30 with
        // width -20 spans 10 to 30.
        var (corner, opposite) = (new Vector2(into.X, into.Y), new Vector2(into.X + into.Width, into.Y + into.Height));
        Mark(Rect.FromMinMax(Vector2.Min(corner, opposite) - reach, Vector2.Max(corner, opposite) + reach),
            (image.UniqueId, material.Effect, values, into, left, right));
        canvas.SetMatrix(ToSkia(new Matrix3x2(into.Width, 0, 0, into.Height, into.X, into.Y) * LocalToPixels));
        paint.Shader = shader;
        if (left == Vector4.Zero && right == Vector4.Zero)
        {
            canvas.DrawRect(0, 0, 1, 1, paint);
        }
        else
        {
            using var grid = Warp(left, right, into.Size);
            // The vertices are white, so Modulate leaves the shader's colours unchanged.
            canvas.DrawVertices(grid, SKBlendMode.Modulate, paint);
        }

        // The shader is disposed when this method ends, and the shared paint must not carry it
        // into the next drawing.
        paint.Shader = null;

        Vector4 CornersOf(string name) => material.Value(name, Block) is Vector4 offsets ? offsets : Vector4.Zero;
    }

    /// <param name="values">Differs whenever anything that the shader reads does.</param>
    SKShader ShaderOf(Material material, SKRuntimeEffect effect, SKShader picture, Rect into, out int values)
    {
        var read = new HashCode();
        using var uniforms = new SKRuntimeEffectUniforms(effect);
        using var children = new SKRuntimeEffectChildren(effect);
        foreach (var name in effect.Uniforms)
            switch (material.Value(name, Block))
            {
                case float number:
                    uniforms[name] = number;
                    break;
                case float[] numbers:
                    uniforms[name] = numbers;
                    break;
                case Color own:
                    uniforms[name] = new[] { own.R, own.G, own.B, own.A };
                    break;
                case Vector4 vector:
                    uniforms[name] = new[] { vector.X, vector.Y, vector.Z, vector.W };
                    break;
                // The rectangle's size in local units stands in only where the material and its
                // block give no value.
                case null when name == "size":
                    uniforms[name] = new[] { into.Width, into.Height };
                    break;
            }

        foreach (var name in effect.Children)
        {
            // The main picture is left out of the hash here, because DrawEffect puts its image id
            // into the mark itself.
            if (name == "picture")
                children[name] = picture;
            else if (material.Value(name, Block) is Texture texture
                && texture.ImageFor(into.Width * scaleX, into.Height * scaleY, still) is { } image)
            {
                children[name] = UnitShader(image, SKShaderTileMode.Repeat, material.GetTextureScale(name));
                read.Add((image.UniqueId, material.GetTextureScale(name)));
            }
        }

        // Hashed after the loop, when the uniforms are filled in; textures went in above by image
        // id and scale.
        read.AddBytes(uniforms.ToData().AsSpan());
        values = read.ToHashCode();
        return effect.ToShader(uniforms, children);
    }

    /// <summary>
    /// Maps image pixels to the unit square, the top row at y = 1. With 2 repeats across, an image
    /// 200 wide ends at x = 0.5 and so fits twice.
    /// </summary>
    static SKShader UnitShader(SKImage image, SKShaderTileMode edges, Vector2 repeats) => image.ToShader(
        edges, edges, new SKSamplingOptions(SKFilterMode.Linear),
        new SKMatrix { ScaleX = 1 / (repeats.X * image.Width), ScaleY = -1 / (repeats.Y * image.Height), TransY = 1, Persp2 = 1 });

    /// <summary>The unit square with its corners moved; the offsets are in local units.</summary>
    static SKVertices Warp(Vector4 left, Vector4 right, Vector2 size)
    {
        // Eight strips need nine points each way, 81 in all, so the indices fit a ushort.
        const int side = WarpSteps + 1;
        var (points, places, colors) = (new SKPoint[side * side], new SKPoint[side * side], new SKColor[side * side]);
        for (var i = 0; i < points.Length; i++)
        {
            var at = new Vector2(i % side, i / side) / WarpSteps;
            // The left vector holds the lower left corner in X and Y and the upper left in Z and
            // W; the right one holds the upper right first, then the lower right.
            var below = Vector2.Lerp(new Vector2(left.X, left.Y), new Vector2(right.Z, right.W), at.X);
            var above = Vector2.Lerp(new Vector2(left.Z, left.W), new Vector2(right.X, right.Y), at.X);
            // Offsets are divided by the size because the canvas matrix multiplies by it again: 5
            // units on a width of 20 become 0.25 here. The unmoved position remains the texture
            // coordinate.
            var moved = at + Vector2.Lerp(below, above, at.Y) / size;
            (points[i], places[i], colors[i]) = (new SKPoint(moved.X, moved.Y), new SKPoint(at.X, at.Y), SKColors.White);
        }

        var indices = new ushort[WarpSteps * WarpSteps * 6];
        for (var i = 0; i < WarpSteps * WarpSteps; i++)
        {
            // Cells count 8 to a row but points 9: cell 9 starts at point 10 and gets the
            // triangles 10, 19, 20 and 10, 20, 11.
            var first = i / WarpSteps * side + i % WarpSteps;
            ReadOnlySpan<int> corners = [first, first + side, first + side + 1, first, first + side + 1, first + 1];
            for (var k = 0; k < 6; k++)
                indices[i * 6 + k] = (ushort)corners[k];
        }

        return SKVertices.CreateCopy(SKVertexMode.Triangles, points, places, colors, indices);
    }
}
