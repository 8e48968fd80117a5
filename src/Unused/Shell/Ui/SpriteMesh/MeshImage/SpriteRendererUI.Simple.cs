/*
 * Writes a mesh's vertices, texture coordinates, colours and triangles for an image without slices
 * or tiles. Each of the four methods checks HasOutlineData for itself, so the outline must stay
 * the same between them or the arrays no longer match in length. Without an outline they share one
 * corner order, bottom left, top left, top right, bottom right, which QuadTriangles indexes.
 */
using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.Graphics.SpriteMesh;

// One quad, or the outline that was drawn round the sprite.
public sealed partial class SpriteRendererUI
{
    static readonly int[] QuadTriangles = [0, 1, 2, 0, 2, 3];

    void BuildSimpleVertex(Mesh mesh)
    {
        var room = MyRect.Rect;
        var own = _sprite!.Rect.Size;
        var size = _preserveAspect switch
        {
            PreserveAspect.On => SpriteFit.Inside(own, room.Size),
            PreserveAspect.ConstrainToX => SpriteFit.ToWidth(own, room.Size),
            PreserveAspect.ConstrainToY => SpriteFit.ToHeight(own, room.Size),
            _ => room.Size,
        };
        // Only the quad moves its corners by the offsets; an outline returns before they are
        // added.
        if (HasOutlineData)
        {
            mesh.Vertices = BuildOutlineVertex(size);
            return;
        }

        var (min, max) = (room.Center - size / 2, room.Center + size / 2);
        mesh.Vertices =
        [
            new Vector3(min + _bottomLeftOffset, 0),
            new Vector3(new Vector2(min.X, max.Y) + _topLeftOffset, 0),
            new Vector3(max + _topRightOffset, 0),
            new Vector3(new Vector2(max.X, min.Y) + _bottomRightOffset, 0),
        ];
    }

    /// <summary>The outline at that size, round the rectangle's pivot.</summary>
    Vector3[] BuildOutlineVertex(Vector2 size) => Array.ConvertAll(_outlines, point => new Vector3(size * point / _spriteSize, 0));

    void BuildSimpleUvs(Mesh mesh, UVinversionUtility inversionUtility)
    {
        if (!HasOutlineData)
        {
            mesh.Uv = inversionUtility.UVs;
            return;
        }

        // The texture's middle lies on a whole pixel.
        var half = new Vector2(MathF.Truncate(_spriteSize.X / 2), MathF.Truncate(_spriteSize.Y / 2));
        var (from, size) = (inversionUtility.BottomLeft, inversionUtility.TopRight - inversionUtility.BottomLeft);
        // Shares of the sprite from its lower left: at a width of 64, x = -32 gives 0 and x = 16
        // gives 0.75. The clamp keeps points beyond the sprite on the edge of its texture area.
        // Where the picture is mirrored, size is negative and the shares run backwards.
        mesh.Uv = Array.ConvertAll(
            _outlines, point => from + Vector2.Clamp((point + half) / _spriteSize, Vector2.Zero, Vector2.One) * size);
    }

    void BuildSimpleColors(Mesh mesh) => mesh.Colors = HasOutlineData
        ? Array.ConvertAll(_outlines, point => SetAlpha(ColorInterpolation(point.X / _spriteSize.X + 0.5f, point.Y / _spriteSize.Y + 0.5f)))
        : [SetAlpha(_bottomLeftColor), SetAlpha(_topLeftColor), SetAlpha(_topRightColor), SetAlpha(_bottomRightColor)];

    void BuildSimpleTriangles(Mesh mesh) => mesh.Triangles = HasOutlineData ? _triangles : QuadTriangles;
}
