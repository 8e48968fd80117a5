namespace Harbinet.FoundationEngine;

// Where the views stand, and which of them change sides.
public abstract partial class AdaptiveScrollView<T>
{
    /// <summary>Places every view by the index of its item.</summary>
    public void SetLayout()
    {
        if (IsDestroyed)
            return;
        toBottom?.SceneObject.SetActive(false);
        foreach (var element in elements)
        {
            var view = element.Transform;
            PlaceAcross(view, element.Index % 2 == 0);
            var way = Slot * (grid ? element.Index / 2 : element.Index);
            view.LocalPosition = horizontal ? view.LocalPosition with { X = way } : view.LocalPosition with { Y = -way };
            if (element.Index == data.Count - 1)
                ShowBottomAt(view, Vector2.Zero);
        }

        if (data.Count == 0 && toBottom.IsPresent())
            ShowBottomAt(RectTransform, toBottom.Size);
    }

    void ShowBottomAt(RectTransform parent, Vector2 place)
    {
        if (!toBottom.IsPresent())
            return;
        toBottom.AnchoredPosition =
            horizontal ? toBottom.AnchoredPosition with { X = place.X } : toBottom.AnchoredPosition with { Y = place.Y };
        toBottom.SetParent(parent, worldPositionStays: false);
        toBottom.SceneObject.SetActive(true);
    }

    /// <summary>A list fills the other axis; in a grid two views share it with a small gap.</summary>
    void PlaceAcross(RectTransform view, bool isFirst)
    {
        var axis = horizontal ? 1 : 0;
        // The first of a column is the upper one, the first of a row the left one.
        var (from, to) = !grid ? (0f, 1f) : isFirst == horizontal ? (0.52f, 1f) : (0f, 0.48f);
        var (min, max) = (view.AnchorMin, view.AnchorMax);
        (min[axis], max[axis]) = (from, to);
        (view.AnchorMin, view.AnchorMax) = (min, max);
    }

    Vector2 ContentSize()
    {
        var length = data.Count * Slot / (grid ? 2 : 1);
        // The last slot of an odd grid is half empty, but as long as the others.
        if (grid && data.Count % 2 == 1)
            length += Slot / 2;
        if (data.Count > 0 && ShowBottom)
            length += horizontal ? toBottom!.Width : toBottom!.Height;
        return horizontal ? contentRT.SizeDelta with { X = length } : contentRT.SizeDelta with { Y = length };
    }

    void SetThresholds()
    {
        camera = renderingCamera.OrNull() ?? GetComponentInParent<Canvas>()?.RootCanvas.Camera;
        ratio = 1280f / Math.Max(Screen.Width, Screen.Height);
        var extra = gridSize * 0.6f / ratio;
        Span<Vector2> corners = stackalloc Vector2[4];
        RectTransform.GetWorldCorners(corners);
        var (from, to) = (ToScreen(corners[horizontal ? 0 : 1]), ToScreen(corners[horizontal ? 2 : 3]));
        (moveUpBase, moveDownBase) = horizontal ? (from.X - extra, to.X + extra) : (from.Y + extra, to.Y - extra);
    }

    /// <summary>About the middle of a view along the list's axis, in screen pixels.</summary>
    float PositionOnScreen(int element)
    {
        var view = elements[element].Transform;
        Span<Vector2> corners = stackalloc Vector2[4];
        view.GetWorldCorners(corners);
        return horizontal
            ? ToScreen(corners[0]).X + view.Width * 0.5f / ratio
            : ToScreen(corners[1]).Y - view.Height * 0.5f / ratio;
    }

    Vector2 ToScreen(Vector2 world)
    {
        if (camera is null)
            return world;
        var point = camera.WorldToScreenPoint(new Vector3(world, 0));
        return new Vector2(point.X, point.Y);
    }

    /// <summary>The first views are out of sight, and there are items after the last.</summary>
    bool MustMoveDown()
    {
        if (elements[^1].Index >= data.Count - 1 || movingElements > elements.Count)
            return false;
        var first = PositionOnScreen(movingElements - 1);
        return horizontal ? first < moveUpBase : first > moveUpBase;
    }

    /// <summary>The last views are out of sight, and there are items before the first.</summary>
    bool MustMoveUp()
    {
        var next = elements.Count - movingElements;
        if (elements[0].Index < 1 || next < 0 || next >= elements.Count)
            return false;
        var last = PositionOnScreen(next);
        return horizontal ? last > moveDownBase : last < moveDownBase;
    }

    void MoveDown()
    {
        var next = elements.Where(element => element.SceneObject.ActiveSelf).Select(element => element.Index).DefaultIfEmpty(-1).Max() + 1;
        Move(elements, next, 1);
    }

    void MoveUp()
    {
        var previous =
            elements.Where(element => element.SceneObject.ActiveSelf).Select(element => element.Index).DefaultIfEmpty(data.Count).Min() - 1;
        Move(elements.AsEnumerable().Reverse(), previous, -1);
    }

    /// <summary>Gives the hidden views, and as many from the far end as are missing, the items that follow.</summary>
    void Move(IEnumerable<Element> fromFarEnd, int index, int step)
    {
        var moved = elements.AsEnumerable().Reverse().Where(element => !element.SceneObject.ActiveSelf).ToList();
        foreach (var element in fromFarEnd)
            if (moved.Count < movingElements && !moved.Contains(element))
                moved.Add(element);

        Updating = true;
        try
        {
            foreach (var element in moved)
            {
                Show(element, index);
                index += step;
            }

            elements = [.. elements.OrderBy(element => element.Index)];
            SetLayout();
        }
        finally
        {
            Updating = false;
        }
    }
}
