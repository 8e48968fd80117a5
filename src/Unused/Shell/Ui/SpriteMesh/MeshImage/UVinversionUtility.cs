/*
 * Answers which texture corner shows at each corner of an image: the properties turn the two flags
 * into a side and a height, and Pick looks up the stored corner.
 */
namespace Harbinet.Graphics.SpriteMesh;

/// <summary>The texture coordinates at an image's corners, mirrored where it is.</summary>
public readonly struct UVinversionUtility(
    Vector2 bottomLeft, Vector2 topLeft, Vector2 topRight, Vector2 bottomRight, bool invertX, bool invertY)
{
    readonly Vector2 _bottomLeft = bottomLeft;
    readonly Vector2 _topLeft = topLeft;
    readonly Vector2 _topRight = topRight;
    readonly Vector2 _bottomRight = bottomRight;
    readonly bool _invertX = invertX;
    readonly bool _invertY = invertY;

    public Vector2 BottomLeft => Pick(right: _invertX, top: _invertY);

    public Vector2 TopLeft => Pick(right: _invertX, top: !_invertY);

    public Vector2 TopRight => Pick(right: !_invertX, top: !_invertY);

    public Vector2 BottomRight => Pick(right: !_invertX, top: _invertY);

    /// <summary>
    /// In the order of the simple quad's vertices.
    /// </summary>
    public Vector2[] UVs => [BottomLeft, TopLeft, TopRight, BottomRight];

    /// <summary>
    /// With only _invertX set, BottomLeft asks for right and not top, and so gets _bottomRight.
    /// </summary>
    Vector2 Pick(bool right, bool top) => right ? top ? _topRight : _bottomRight : top ? _topLeft : _bottomLeft;
}
