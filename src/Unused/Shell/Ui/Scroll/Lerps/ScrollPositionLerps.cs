/*
 * Turns a scroll position into the look of an object: font size, pivot, place, rotation, scale or
 * size. Every SetLerp blends a start and an end field and writes the result, so a call does not
 * build on the value that the previous one left.
 */
namespace com.Harbinet.Layout;

public sealed class ScrollPositionFontSizeLerp : ScrollPositionLerpListener
{
    public int startSize = 10;
    public int endSize = 10;

    TextLabel? textComponent;

    /// <summary>
    /// Looked up on first use and kept; while none is found, SetLerp does nothing and the next call
    /// looks again.
    /// </summary>
    TextLabel? Label => textComponent.OrNull() ?? (textComponent = GetComponent<TextLabel>());

    public override void SetLerp(float position)
    {
        if (Label is not { } label)
            return;
        // Whole sizes only, and never beyond the two ends. From 10 to 20 at 0.26, 12.6 becomes 13;
        // an exact half goes to the even number.
        var size = MathF.Round(startSize + (endSize - startSize) * Math.Clamp(position, 0, 1));
        label.FontSize = size;
        if (label.AutoSize)
            label.MaxSize = size;
    }
}

public sealed class ScrollPositionPivotLerp : ScrollPositionLerpListener
{
    public Vector2 startPivot = new(0.5f);
    public Vector2 endPivot = new(0.5f);

    public override void SetLerp(float position) => RectTransform.Pivot = Between(startPivot, endPivot, position);
}

public sealed class ScrollPositionPositionLerp : ScrollPositionLerpListener
{
    public Vector3 startPosition;
    public Vector3 endPosition;

    public override void SetLerp(float position)
    {
        var place = Between(startPosition, endPosition, position);
        RectTransform.AnchoredPosition = new Vector2(place.X, place.Y);
        // The anchored position has no depth, so Z is written separately, with X and Y read back
        // after the line above has set them.
        RectTransform.LocalPosition = RectTransform.LocalPosition with { Z = place.Z };
    }
}

public sealed class ScrollPositionRotationLerp : ScrollPositionLerpListener
{
    /// <summary>Degrees about each axis.</summary>
    public Vector3 startRotation;

    /// <inheritdoc cref="startRotation"/>
    public Vector3 endRotation;

    /// <summary>
    /// Angles are blended as plain numbers, not along the shortest turn: 350 to 10 passes through
    /// 180.
    /// </summary>
    public override void SetLerp(float position) => Transform.LocalEulerAngles = Between(startRotation, endRotation, position);
}

public sealed class ScrollPositionScaleLerp : ScrollPositionLerpListener
{
    public Vector3 startScale = Vector3.One;
    public Vector3 endScale = Vector3.One;

    public override void SetLerp(float position) => Transform.LocalScale = Between(startScale, endScale, position);
}

public sealed class ScrollPositionSizeDeltaLerp : ScrollPositionLerpListener
{
    public Vector2 startSize = Vector2.One;
    public Vector2 endSize = Vector2.One;

    public override void SetLerp(float position) => RectTransform.SizeDelta = Between(startSize, endSize, position);
}
