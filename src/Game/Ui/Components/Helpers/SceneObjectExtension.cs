namespace Zivazo;

/// <summary>Switches and finds parts of screens, and says how they lie to one another.</summary>
public static class SceneObjectExtension
{
    public static void SetEnableIfNot(this Component? target, bool enabled)
    {
        if (target.IsPresent() && target.Enabled != enabled)
            target.Enabled = enabled;
    }

    public static void SetEnableIfNot(this IEnumerable<Component?>? targets, bool enabled)
    {
        foreach (var target in targets ?? [])
            target.SetEnableIfNot(enabled);
    }

    /// <summary>From the root down to the transform itself.</summary>
    public static List<Transform> GetTransformsPath(this Transform transform)
    {
        var path = new List<Transform>();
        for (Transform? at = transform; at is not null; at = at.Parent)
            path.Add(at);
        path.Reverse();
        return path;
    }

    /// <summary>Whether the transform is drawn after the other one, going by the hierarchy alone.</summary>
    public static bool IsInFront(this Transform transform, Transform? other)
    {
        if (other is null || transform.IsChildOf(other))
            return true;
        if (other.IsChildOf(transform))
            return false;
        var (own, others) = (transform.GetTransformsPath(), other.GetTransformsPath());
        for (var i = 0; i < own.Count && i < others.Count; i++)
            if (own[i] != others[i])
                return own[i].SiblingIndex > others[i].SiblingIndex;
        return false;
    }

    /// <summary>"Root/Canvas/Button".</summary>
    public static string? GetFullPath(this Transform? transform) =>
        transform is null ? null : string.Join('/', transform.GetTransformsPath().Select(static each => each.Name));

    /// <summary>The first object of exactly that name, the parent and inactive ones included.</summary>
    public static SceneObject? FindObject(this SceneObject parent, string name) => parent.Find(name);
}
