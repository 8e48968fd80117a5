using System.Numerics;

namespace Harbinet.Engine;

/// <summary>A rectangle in local units, y up, measured from the pivot.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float XMin => X;
    public float YMin => Y;
    public float XMax => X + Width;
    public float YMax => Y + Height;
    public Vector2 Min => new(X, Y);
    public Vector2 Max => new(X + Width, Y + Height);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 point) => point.X >= X && point.X < XMax && point.Y >= Y && point.Y < YMax;

    public static Rect FromMinMax(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
}

public enum Axis
{
    Horizontal,
    Vertical,
}

/// <summary>
/// The layout rectangle: a transform with a size. Its anchors tie the corners to shares of the parent's rectangle,
/// its pivot is the point that position, turn and scale refer to.
/// </summary>
public sealed class RectTransform : Transform
{
    Vector2 anchorMin = new(0.5f);
    Vector2 anchorMax = new(0.5f);
    Vector2 pivot = new(0.5f);
    Vector2 sizeDelta = new(100);
    Vector2 anchoredPosition;
    float z;
    Vector2 size = new(100);

    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }

    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    /// <summary>The pivot measured from its place between the anchors.</summary>
    public Vector2 AnchoredPosition { get => anchoredPosition; set => Set(ref anchoredPosition, value); }

    public Vector2 Size => size;

    public float Width => size.X;

    public float Height => size.Y;

    public Rect Rect => new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);

    /// <summary>The lower left corner, measured from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set
        {
            var shift = value - OffsetMin;
            sizeDelta -= shift;
            anchoredPosition += shift * (Vector2.One - pivot);
            Apply();
        }
    }

    /// <summary>The upper right corner, measured from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set
        {
            var shift = value - OffsetMax;
            sizeDelta += shift;
            anchoredPosition += shift * pivot;
            Apply();
        }
    }

    public override Vector3 LocalPosition
    {
        get => new(AnchorPoint() + anchoredPosition, z);
        set
        {
            if (value == LocalPosition)
                return;
            z = value.Z;
            anchoredPosition = new Vector2(value.X, value.Y) - AnchorPoint();
            MarkMoved();
        }
    }

    /// <summary>Gives one side a length, whatever the anchors are.</summary>
    public void SetSize(Axis axis, float length)
    {
        var between = (anchorMax - anchorMin) * ParentSize;
        SizeDelta = axis == Axis.Horizontal
            ? sizeDelta with { X = length - between.X }
            : sizeDelta with { Y = length - between.Y };
    }

    public void SetSize(Vector2 value) => SizeDelta = value - (anchorMax - anchorMin) * ParentSize;

    /// <summary>Ties one axis to the parent's left or upper edge, with a distance from it and a length.</summary>
    public void SetInset(Axis axis, float distance, float length)
    {
        var i = (int)axis;
        var anchor = axis == Axis.Horizontal ? 0f : 1f;
        var position = axis == Axis.Horizontal ? distance + length * pivot.X : -distance - length * (1 - pivot.Y);
        if (anchorMin[i] == anchor && anchorMax[i] == anchor && sizeDelta[i] == length && anchoredPosition[i] == position)
            return;
        anchorMin[i] = anchorMax[i] = anchor;
        sizeDelta[i] = length;
        anchoredPosition[i] = position;
        Apply();
    }

    /// <summary>Fills the parent, less these margins.</summary>
    public RectTransform Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        sizeDelta = new Vector2(-left - right, -bottom - top);
        anchoredPosition = new Vector2(left, bottom) + sizeDelta * pivot;
        Apply();
        return this;
    }

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector2> corners)
    {
        GetLocalCorners(corners);
        for (var i = 0; i < 4; i++)
            corners[i] = TransformPoint(corners[i]);
    }

    /// <inheritdoc cref="GetWorldCorners"/>
    public void GetLocalCorners(Span<Vector2> corners)
    {
        var rect = Rect;
        corners[0] = rect.Min;
        corners[1] = new Vector2(rect.XMin, rect.YMax);
        corners[2] = rect.Max;
        corners[3] = new Vector2(rect.XMax, rect.YMin);
    }

    public bool ContainsWorldPoint(Vector2 point)
    {
        if (!Matrix3x2.Invert(LocalToWorld, out var inverse))
            return false;
        return Rect.Contains(Vector2.Transform(point, inverse));
    }

    Vector2 ParentSize => Parent is RectTransform parent ? parent.size : Vector2.Zero;

    /// <summary>Where an anchored position of zero lies, seen from the parent's pivot.</summary>
    Vector2 AnchorPoint()
    {
        if (Parent is not RectTransform parent)
            return Vector2.Zero;
        var share = anchorMin + (anchorMax - anchorMin) * pivot;
        return (share - parent.pivot) * parent.size;
    }

    protected override void OnSettingChanged() => Apply();

    void Apply()
    {
        MarkMoved();
        UpdateSize();
    }

    internal override void ParentSizeChanged() => Apply();

    void UpdateSize()
    {
        var wanted = ParentSize * (anchorMax - anchorMin) + sizeDelta;
        if (wanted == size)
            return;
        size = wanted;
        MarkChanged();
        for (var i = 0; i < Children.Count; i++)
            Children[i].ParentSizeChanged();
        SceneObject.News(static component => component.OnRectChanged());
    }
}
