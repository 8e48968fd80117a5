using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Tools.RandomPlay;

/// <summary>Something that takes the pointer, and a point on the screen at which nothing lies over it.</summary>
public readonly record struct Target(SceneObject Object, Vector2 At)
{
    public string Name => Object.Name;

    /// <summary>The game hears of it in its next frame.</summary>
    public void Click()
    {
        PointerInput.Move(At.X / Screen.Density, (Screen.Height - At.Y) / Screen.Density);
        PointerInput.Press();
        PointerInput.Release();
    }

    public override string ToString() => $"'{Object.Transform.Parent?.Name}/{Name}'";
}

/// <summary>What a player could lay the pointer on at this moment.</summary>
public static class Reach
{
    /// <summary>Where a picture is tried, from 0 to 1: cards and list rows show only an edge.</summary>
    static readonly Vector2[] Spots = [new(0.5f, 0.5f), new(0.12f, 0.7f), new(0.5f, 0.95f), new(0.9f, 0.08f)];

    public static List<Target> Pressables() =>
        All(static it => it is IPointerClickHandler or IPointerDownHandler && it is not Selectable { IsInteractable: false });

    public static List<Target> Draggables() => All(static it => it is IDragHandler);

    public static List<Target> Fields() => All(static it => it is InputField);

    static List<Target> All(Func<Component, bool> handles)
    {
        List<Target> found = [];
        foreach (var item in FrameRenderer.FrontToBack().ToArray())
        {
            if (item.Component is not (Graphic { RaycastTarget: true } or IHitArea))
                continue;
            if (HandlerOf(item.Component.SceneObject) is not { } handler || found.Exists(known => known.Object == handler))
                continue;
            foreach (var at in PointsOf(item, Spots))
            {
                if (!item.IsHit(at) || HandlerOf(EventSystem.Raycast(at)) != handler)
                    continue;
                found.Add(new(handler, at));
                break;
            }
        }

        return found;

        SceneObject? HandlerOf(SceneObject? hit)
        {
            for (var at = hit?.Transform; at is not null; at = at.Parent)
                if (at.SceneObject.Components.Any(it => it.IsActiveAndEnabled && handles(it)))
                    return at.SceneObject;
            return null;
        }
    }

    /// <summary>Spots of a picture, from 0 to 1, in real pixels from the lower left; none beside the window.</summary>
    public static IEnumerable<Vector2> PointsOf(DrawnItem item, IEnumerable<Vector2> spots)
    {
        var rect = item.Component.SceneObject.RectTransform?.Rect ?? default;
        return spots.Select(spot =>
            item.Component.Transform.TransformPoint(new Vector2(rect.XMin + rect.Width * spot.X, rect.YMin + rect.Height * spot.Y)))
            .Select(world => item.Camera?.WorldToScreenPoint(new Vector3(world, 0)).AsVector2() ?? world)
            .Where(static at => new Rect(0, 0, Screen.Width, Screen.Height).Contains(at));
    }
}
