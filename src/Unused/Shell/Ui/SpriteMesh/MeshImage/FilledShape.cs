namespace Harbinet.Graphics.SpriteMesh;

/// <summary>
/// The vertices of a partly filled image. Places, texture coordinates and colours are all mixed from the values at the
/// image's corners in the same way, so one construction serves all three.
/// </summary>
readonly record struct FilledShape(
    Vector4 BottomLeft, Vector4 TopLeft, Vector4 TopRight, Vector4 BottomRight, Vector4 Center, Vector4 TopMiddle)
{
    /// <summary>A wedge that begins at the top and turns about the centre.</summary>
    public Vector4[] Radial(float amount, bool clockWise)
    {
        ReadOnlySpan<Vector4> path = clockWise
            ? [TopMiddle, TopRight, BottomRight, BottomLeft, TopLeft, TopMiddle]
            : [TopMiddle, TopLeft, BottomLeft, BottomRight, TopRight, TopMiddle];
        // The corners lie at odd eighths of the turn.
        var passed = (int)Math.Clamp(MathF.Floor(4 * amount + 0.5f), 0, 4);
        var step = passed switch
        {
            0 => 8 * amount,
            4 => 8 * amount - 7,
            _ => 4 * amount + 0.5f - passed,
        };
        return [Center, .. path[..(passed + 1)], Mix(path[passed], path[passed + 1], step)];
    }

    public Vector4[] Horizontal(float amount, bool leftToRight) => leftToRight
        ? [BottomLeft, TopLeft, Mix(BottomLeft, BottomRight, amount), Mix(TopLeft, TopRight, amount)]
        : [Mix(BottomRight, BottomLeft, amount), Mix(TopRight, TopLeft, amount), BottomRight, TopRight];

    public Vector4[] Vertical(float amount, bool topToBottom) => topToBottom
        ? [TopLeft, TopRight, Mix(TopLeft, BottomLeft, amount), Mix(TopRight, BottomRight, amount)]
        : [Mix(BottomLeft, TopLeft, amount), Mix(BottomRight, TopRight, amount), BottomLeft, BottomRight];

    /// <summary>A triangle that grows from an upper corner, and beyond the diagonal a band towards the opposite one.</summary>
    public Vector4[] Diagonal(float amount, bool leftToRight)
    {
        var (start, side, top, far) =
            leftToRight ? (TopLeft, BottomLeft, TopRight, BottomRight) : (TopRight, BottomRight, TopLeft, BottomLeft);
        if (amount <= 0)
            return [];
        Vector4[] half = [start, Mix(start, side, 2 * amount), Mix(start, top, 2 * amount)];
        return amount <= 0.5f ? half : [.. half, Mix(side, far, 2 * amount - 1), Mix(top, far, 2 * amount - 1)];
    }

    static Vector4 Mix(Vector4 from, Vector4 to, float share) => Vector4.Lerp(from, to, Math.Clamp(share, 0, 1));
}
