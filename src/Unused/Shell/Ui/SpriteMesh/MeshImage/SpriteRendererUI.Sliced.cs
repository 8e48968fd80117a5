/*
 * Builds a mesh whose borders keep their thickness while the middle stretches with the rectangle.
 * Positions, texture coordinates and colours are arrays of sixteen that share one index, column *
 * GridSide + row, and the triangles refer to it. ShownBorder feeds both positions and texture
 * coordinates, which keeps them in step when the picture is mirrored. The colours read the mesh's
 * vertices back, so BuildSlicedVertex has to run before BuildSlicedColors.
 */
namespace Harbinet.Graphics.SpriteMesh;

// Nine cells between sixteen vertices: columns from left to right, each from bottom to top.
public sealed partial class SpriteRendererUI
{
    const int GridSide = 4;
    /// <summary>
    /// Column 1, row 1: 1 * GridSide + 1.
    /// </summary>
    const int MiddleCell = 5;

    static readonly int[] FrameTriangles = CellTriangles(withMiddle: false);
    static readonly int[] GridTriangles = CellTriangles(withMiddle: true);

    /// <summary>The sprite's borders as they lie in the image: they change sides with a mirrored picture.</summary>
    Vector4 ShownBorder
    {
        get
        {
            var own = _sprite!.Border;
            var (left, right) = _invertX ? (own.Z, own.X) : (own.X, own.Z);
            var (bottom, top) = _invertY ? (own.W, own.Y) : (own.Y, own.W);
            return new Vector4(left, bottom, right, top);
        }
    }

    void BuildSlicedVertex(Mesh mesh)
    {
        var rect = MyRect.Rect;
        // More pixels per unit make thinner borders: 20 pixels at 100 per unit with a modifier of
        // 100 become 20 * 100 / 200 = 10.
        var border = ShownBorder * 100 / (_sprite!.PixelsPerUnit + _pixelPerUnitModifier);
        // Borders that don't fit meet in the middle.
        ReadOnlySpan<float> columns =
            [rect.XMin, Math.Min(rect.Center.X, rect.XMin + border.X), Math.Max(rect.Center.X, rect.XMax - border.Z), rect.XMax];
        // From 0 to 100 with borders of 70, both inner rows land on 50, so the cells between them
        // collapse instead of turning over.
        ReadOnlySpan<float> rows =
            [rect.YMin, Math.Min(rect.Center.Y, rect.YMin + border.Y), Math.Max(rect.Center.Y, rect.YMax - border.W), rect.YMax];
        var vertices = new Vector3[GridSide * GridSide];
        for (var i = 0; i < vertices.Length; i++)
            vertices[i] = new Vector3(columns[i / GridSide], rows[i % GridSide], 0);
        mesh.Vertices = vertices;
    }

    void BuildSlicedUvs(Mesh mesh, UVinversionUtility inversionUtility)
    {
        var (from, size) = (inversionUtility.BottomLeft, inversionUtility.TopRight - inversionUtility.BottomLeft);
        var (own, border) = (_sprite!.Rect.Size, ShownBorder);
        // Borders count here in the sprite's own pixels, unscaled: 16 of 64 puts the first cut at
        // 0.25 however thick the border is drawn.
        ReadOnlySpan<float> columns = [0, border.X / own.X, 1 - border.Z / own.X, 1];
        ReadOnlySpan<float> rows = [0, border.Y / own.Y, 1 - border.W / own.Y, 1];
        var uvs = new Vector2[GridSide * GridSide];
        for (var i = 0; i < uvs.Length; i++)
            uvs[i] = from + size * new Vector2(columns[i / GridSide], rows[i % GridSide]);
        mesh.Uv = uvs;
    }

    /// <summary>The corner colours run along the edges; the inner vertices have the centre's.</summary>
    void BuildSlicedColors(Mesh mesh)
    {
        var rect = MyRect.Rect;
        var colors = new Color[GridSide * GridSide];
        for (var i = 0; i < colors.Length; i++)
        {
            var isInner = i / GridSide is 1 or 2 && i % GridSide is 1 or 2;
            var vertex = mesh.Vertices[i];
            colors[i] = SetAlpha(
                isInner ? _centerColor : ColorInterpolation(Share(vertex.X - rect.X, rect.Width), Share(vertex.Y - rect.Y, rect.Height)));
        }

        mesh.Colors = colors;

        // Without a width or height the division would be 0 / 0, and NaN would reach the colours.
        static float Share(float part, float whole) => whole == 0 ? 0 : part / whole;
    }

    void BuildSlicedTriangles(Mesh mesh) => mesh.Triangles = _filled ? GridTriangles : FrameTriangles;

    static int[] CellTriangles(bool withMiddle)
    {
        var triangles = new List<int>();
        for (var column = 0; column < GridSide - 1; column++)
            for (var row = 0; row < GridSide - 1; row++)
            {
                // The cell's lower left vertex. Adding GridSide goes one column right, so the
                // first cell gives 0, 1, 5 and 0, 5, 4.
                var first = column * GridSide + row;
                if (withMiddle || first != MiddleCell)
                    triangles.AddRange([first, first + 1, first + GridSide + 1, first, first + GridSide + 1, first + GridSide]);
            }

        return [.. triangles];
    }
}
