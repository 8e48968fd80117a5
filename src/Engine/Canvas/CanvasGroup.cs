namespace Harbinet.Engine;

/// <summary>Fades everything below it and says whether it can be used. Groups above it count too.</summary>
public sealed class CanvasGroup : Component
{
    float alpha = 1;
    bool interactable = true;
    bool blocksRaycasts = true;
    bool ignoreParentGroups;

    public float Alpha { get => alpha; set => Set(ref alpha, value); }

    public bool Interactable { get => interactable; set => Set(ref interactable, value); }

    public bool BlocksRaycasts { get => blocksRaycasts; set => Set(ref blocksRaycasts, value); }

    public bool IgnoreParentGroups { get => ignoreParentGroups; set => Set(ref ignoreParentGroups, value); }

    /// <summary>True when every group on the object and above it lets its controls be used.</summary>
    public static bool IsInteractable(Transform at)
    {
        for (Transform? above = at; above is not null; above = above.Parent)
            if (above.SceneObject.GetComponent<CanvasGroup>() is { Enabled: true } group)
            {
                if (!group.interactable)
                    return false;
                if (group.ignoreParentGroups)
                    return true;
            }

        return true;
    }

    protected override void OnEnable() => Tell();

    protected override void OnDisable() => Tell();

    protected override void OnSettingChanged() => Tell();

    void Tell()
    {
        World.NeedsDrawing();
        SceneObject.Broadcast(static component => component.OnCanvasGroupChanged());
    }
}
