/*
 * Builds the mesh of a partly filled image. Places, texture coordinates and colours are each
 * packed into a FilledShape and go through Fill, which yields lists of equal length and order as
 * long as the fill settings stay the same between the calls. The triangles are then cut from fixed
 * tables to suit the number of vertices.
 */
namespace Harbinet.Graphics.SpriteMesh;

// A part of the image, as large as the fill amount.
public sealed partial class SpriteRendererUI
{
    /// <summary>
    /// Each three join vertex 0, the centre, to two neighbours on the rim; the full table serves 7
    /// vertices.
    /// </summary>
    static readonly int[] FanTriangles = [2, 1, 0, 3, 2, 0, 4, 3, 0, 5, 4, 0, 6, 5, 0];
    static readonly int[] BandTriangles = [0, 1, 2, 2, 1, 3];
    /// <summary>
    /// The first three indices are the corner triangle, the other six the band beyond the diagonal.
    /// </summary>
    static readonly int[] DiagonalTriangles = [1, 0, 2, 3, 1, 2, 2, 4, 3];

    void BuildFilledVertex(Mesh mesh)
    {
        var rect = MyRect.Rect;
        var shape = new FilledShape(new Vector4(rect.Min, 0, 0), new Vector4(rect.XMin, rect.YMax, 0, 0),
            new Vector4(rect.Max, 0, 0), new Vector4(rect.XMax, rect.YMin, 0, 0),
            new Vector4(rect.Center, 0, 0), new Vector4(rect.Center.X, rect.YMax, 0, 0));
        mesh.Vertices = Array.ConvertAll(Fill(shape), static at => new Vector3(at.X, at.Y, 0));
    }

    void BuildFilledUvs(Mesh mesh, UVinversionUtility inversionUtility)
    {
        var (bottomLeft, topLeft) = (inversionUtility.BottomLeft, inversionUtility.TopLeft);
        var (topRight, bottomRight) = (inversionUtility.TopRight, inversionUtility.BottomRight);
        // The centre and the top middle are averaged from the corners supplied, so they follow any
        // inversion those contain.
        var shape = new FilledShape(
            new Vector4(bottomLeft, 0, 0), new Vector4(topLeft, 0, 0), new Vector4(topRight, 0, 0), new Vector4(bottomRight, 0, 0),
            new Vector4((bottomLeft + topRight) / 2, 0, 0), new Vector4((topLeft + topRight) / 2, 0, 0));
        mesh.Uv = Array.ConvertAll(Fill(shape), static at => new Vector2(at.X, at.Y));
    }

    void BuildFilledColors(Mesh mesh)
    {
        var shape = new FilledShape(
            Channels(_bottomLeftColor), Channels(_topLeftColor), Channels(_topRightColor), Channels(_bottomRightColor),
            Channels(_centerColor), Channels(ColorInterpolation(0.5f, 1)));
        // The alpha is applied after mixing, once for each vertex.
        mesh.Colors = Array.ConvertAll(Fill(shape), color => SetAlpha(new Color(color.X, color.Y, color.Z, color.W)));

        static Vector4 Channels(Color color) => new(color.R, color.G, color.B, color.A);
    }

    /// <summary>
    /// A fan has two triangles fewer than vertices: a radial fill of 0.5 has 5 vertices and takes 9
    /// indices. A diagonal fill has 0, 3 or 5 vertices, and an empty one takes no indices.
    /// </summary>
    void BuildFilledTriangles(Mesh mesh) => mesh.Triangles = _fillType switch
    {
        FillType.Radial => FanTriangles[..((mesh.VertexCount - 2) * 3)],
        FillType.Diagonal => DiagonalTriangles[..(mesh.VertexCount switch { 0 => 0, 3 => 3, _ => 9 })],
        _ => BandTriangles,
    };

    Vector4[] Fill(FilledShape shape) => _fillType switch
    {
        FillType.Radial => shape.Radial(_fillAmount, _clockWise),
        FillType.Horizontal => shape.Horizontal(_fillAmount, _leftToRight),
        FillType.Vertical => shape.Vertical(_fillAmount, _topToBottom),
        FillType.Diagonal => shape.Diagonal(_fillAmount, _leftToRightDiagonal),
        _ => throw new ArgumentOutOfRangeException(nameof(SpriteFillType), _fillType, "Not a way to fill an image."),
    };
}
