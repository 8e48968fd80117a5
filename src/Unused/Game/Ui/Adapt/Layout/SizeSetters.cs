namespace Zivazo;

// Small setters that events and animations of scenes can be bound to.

public sealed class RectTransformHeightSetter : Component
{
    public void SetRectTransformHeight(float height) => RectTransform.SizeDelta = RectTransform.SizeDelta with { Y = height };
}

/// <summary>Lets a rectangle reach far past its anchors, across or up and down.</summary>
public sealed class WaterAdapter : Component
{
    const float Reach = 200;

    public RectTransform? rect;

    public void ExpandInWidth() => Expand(new Vector2(Reach, 0));

    public void ExpandInHeight() => Expand(new Vector2(0, Reach));

    void Expand(Vector2 by)
    {
        if (rect.IsPresent())
            (rect.OffsetMin, rect.OffsetMax) = (-by, by);
    }
}

public sealed class Scaler : Component
{
    public void SetScale(float scale) => Transform.LocalScale = new Vector3(scale);
}

public sealed class UniformScaleSetter : Component
{
    /// <summary>Written for all three axes; read as the length of the scale.</summary>
    public float UniformScale { get => Transform.LocalScale.Length(); set => Transform.LocalScale = new Vector3(value); }
}

/// <summary>Scales its object as its rectangle grows.</summary>
public sealed class SizeDeltaScaler : Component
{
    /// <summary>Follows the height, otherwise the width.</summary>
    public bool basedOnY;

    /// <summary>Kept with the scene: the width counts whenever the height doesn't.</summary>
    public bool basedOnX;

    Vector2 _originalSize;

    public void Rescale()
    {
        var axis = (int)(basedOnY ? Axis.Vertical : Axis.Horizontal);
        if (_originalSize[axis] != 0)
            Transform.LocalScale = new Vector3(RectTransform.SizeDelta[axis] / _originalSize[axis]);
    }

    protected override void OnWakeUp() => _originalSize = RectTransform.SizeDelta;

    protected override void OnRectChanged() => Rescale();
}
