namespace Harbinet.Engine;

/// <summary>
/// Rebuilds layouts: widths are asked for, then placed, then heights. What was marked during a frame is rebuilt once
/// before it is drawn, from the outermost group that the marked rectangle belongs to.
/// </summary>
public static class LayoutRebuilder
{
    /// <summary>A layout may change another one; two that keep changing each other stop here.</summary>
    const int MostRounds = 10;

    static readonly HashSet<RectTransform> Marked = [];
    static readonly List<(int Depth, RectTransform Rect)> Round = [];
    static RectTransform? rebuilding;

    static LayoutRebuilder() => World.BeforeDrawing += RebuildMarked;

    /// <summary>Asks for a rebuild before the next drawing. Costs little when no layout is involved.</summary>
    public static void MarkForRebuild(RectTransform rect)
    {
        if (rect.IsDestroyed || rect == rebuilding)
            return;
        var root = rect;
        while (root.Parent is RectTransform parent && Has<ILayoutGroup>(parent))
            root = parent;
        if (root == rect && !Has<ILayoutController>(rect))
            return;
        if (Marked.Add(root))
            World.NeedsDrawing();
    }

    /// <summary>Lays out this rectangle and what its groups hold before the call returns.</summary>
    public static void ForceRebuildImmediate(RectTransform rect)
    {
        if (rect.IsDestroyed)
            return;
        var outer = rebuilding;
        rebuilding = rect;
        try
        {
            Calculate(rect, Axis.Horizontal);
            Place(rect, Axis.Horizontal);
            Calculate(rect, Axis.Vertical);
            Place(rect, Axis.Vertical);
        }
        finally
        {
            rebuilding = outer;
        }
    }

    /// <summary>Does now what would be done before drawing.</summary>
    public static void RebuildMarked()
    {
        for (var round = 0; Marked.Count > 0 && round < MostRounds; round++)
        {
            foreach (var rect in Marked)
                if (rect.IsPresent() && rect.SceneObject.ActiveInHierarchy)
                    Round.Add((DepthOf(rect), rect));
            Marked.Clear();
            Round.Sort(static (one, other) => one.Depth.CompareTo(other.Depth));
            foreach (var (_, rect) in Round)
            {
                // An outer rebuild of this round may have done this one's work already, or thrown it away.
                Marked.Remove(rect);
                try
                {
                    ForceRebuildImmediate(rect);
                }
                catch (Exception error)
                {
                    Log.Exception(error, $"The layout of '{rect.Name}'");
                }
            }

            Round.Clear();
        }

        Marked.Clear();
    }

    internal static bool IsInGroup(RectTransform rect) => rect.Parent is RectTransform parent && Has<ILayoutGroup>(parent);

    static bool Has<T>(RectTransform rect)
    {
        var components = rect.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T && components[i].IsActiveAndEnabled)
                return true;
        return false;
    }

    static int DepthOf(Transform at)
    {
        var depth = 0;
        while (at.Parent is { } parent)
        {
            at = parent;
            depth++;
        }

        return depth;
    }

    /// <summary>Children first: a group's wish is made of theirs.</summary>
    static void Calculate(RectTransform rect, Axis axis)
    {
        if (Has<ILayoutGroup>(rect))
            for (var i = 0; i < rect.ChildCount; i++)
                if (rect.Children[i] is RectTransform child && child.SceneObject.ActiveInHierarchy)
                {
                    Calculate(child, axis);
                    // A child that fits itself does so before the group reads its size.
                    PlaceOwn(child, axis, groups: false);
                }

        var components = rect.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutElement element || !components[i].IsActiveAndEnabled)
                continue;
            if (axis == Axis.Horizontal)
                element.CalculateHorizontal();
            else
                element.CalculateVertical();
        }
    }

    /// <summary>Parents first: the own size has to hold before the children share it.</summary>
    static void Place(RectTransform rect, Axis axis)
    {
        PlaceOwn(rect, axis, groups: false);
        if (!PlaceOwn(rect, axis, groups: true))
            return;
        for (var i = 0; i < rect.ChildCount; i++)
            if (rect.Children[i] is RectTransform child && child.SceneObject.ActiveInHierarchy)
                Place(child, axis);
    }

    static bool PlaceOwn(RectTransform rect, Axis axis, bool groups)
    {
        var any = false;
        var components = rect.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutController controller
                || (controller is ILayoutGroup) != groups || !components[i].IsActiveAndEnabled)
                continue;
            any = true;
            if (axis == Axis.Horizontal)
                controller.PlaceHorizontal();
            else
                controller.PlaceVertical();
        }

        return any;
    }
}
