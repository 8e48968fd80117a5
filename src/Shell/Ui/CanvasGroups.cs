namespace Harbinet.Ui;

public static class CanvasGroups
{
    /// <summary>
    /// How much is seen of an object that no canvas draws: the alphas of all canvas groups on it and above it, multiplied. They
    /// count also beyond one that ignores its parents.
    /// </summary>
    public static float AlphaAbove(Transform at)
    {
        var alpha = 1f;
        for (Transform? above = at; above is not null; above = above.Parent)
            if (above.SceneObject.GetComponent<CanvasGroup>() is { Enabled: true } group)
                alpha *= group.Alpha;
        return alpha;
    }
}
