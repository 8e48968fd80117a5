namespace Zivazo;

/// <summary>A parent to move under.</summary>
[Serializable]
public sealed record ParentTransform(Transform? transform, bool worldPositionStays = false);

/// <summary>Can be hung under other objects and finds back to where it belongs.</summary>
public sealed class AttachableTransform : Component
{
    /// <summary>The parent at the first enable when it is left out.</summary>
    public ParentTransform? defaultParentTransform;

    public void AttachTo(ParentTransform? parentTransform)
    {
        ArgumentNullException.ThrowIfNull(parentTransform);
        Transform.SetParent(parentTransform.transform, parentTransform.worldPositionStays);
    }

    public void AttachToDefaultParent() => AttachTo(defaultParentTransform);

    protected override void OnEnable() => defaultParentTransform ??= new ParentTransform(Transform.Parent);
}

/// <summary>Moves between two parents, while it is enabled.</summary>
public sealed class ConditionalParent : Component
{
    public Transform? defaultParent;
    public Transform? alternateParent;
    public bool worldPositionStays;

    public void SetDefault() => MoveUnder(defaultParent);

    public void SetAlternate() => MoveUnder(alternateParent);

    void MoveUnder(Transform? parent)
    {
        if (Enabled)
            Transform.SetParent(parent, worldPositionStays);
    }
}
