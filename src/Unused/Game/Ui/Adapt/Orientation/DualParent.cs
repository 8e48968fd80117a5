namespace Zivazo;

/// <summary>A parent and the place under it.</summary>
[Serializable]
public struct ParentTarget
{
    public Transform? transform;

    /// <summary>The place among the parent's children.</summary>
    public int sibling;

    /// <summary>The local position.</summary>
    public Vector3 offset;

    /// <summary>The local scale.</summary>
    public Vector3 scale;
}

/// <summary>Moves a rectangle to another parent when the screen turns.</summary>
public sealed class DualParent : OrientationFollower
{
    public ParentTarget portrait;
    public ParentTarget landscape;

    /// <summary>What is moved.</summary>
    public RectTransform? targetTransform;

    protected override bool AppliesLate => true;

    protected override void Apply(DisplayOrientation orientation)
    {
        var target = IsPortrait(orientation) ? portrait : landscape;
        if (!targetTransform.IsPresent() || !target.transform.IsPresent())
            return;
        targetTransform.SetParent(target.transform, worldPositionStays: false);
        targetTransform.SiblingIndex = target.sibling;
        targetTransform.LocalPosition = target.offset;
        targetTransform.LocalScale = target.scale;
    }
}
