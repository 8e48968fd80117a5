using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Tools.Touring;

/// <summary>
/// The window is turned at every stop, and back. Each time the screen shows what it does when it is opened in that shape, in
/// the same places.
/// </summary>
public sealed class Turns : Way
{
    /// <summary>In hundredths of the window's shorter side. Much floats and sways a little.</summary>
    const int Tolerance = 4;

    /// <summary>A window's shorter side is 1080 units long.</summary>
    const float CanvasUnit = 10.8f;

    const double Settling = 1.2;

    public override void Walk(Leg leg, Tour tour)
    {
        var turned = (tour.Size.Height, tour.Size.Width);
        Dictionary<string, Part[]> thatWay = [], thisWay = [];
        // As much time passes on all three walks.
        Go(turned, (rig, stop) =>
        {
            Turn(rig, turned);
            thatWay[stop] = PartsOf(rig);
            Turn(rig, turned);
        });
        Go(tour.Size, (rig, stop) =>
        {
            Turn(rig, tour.Size);
            Turn(rig, tour.Size);
            thisWay[stop] = PartsOf(rig);
        });
        Go(tour.Size, (rig, stop) =>
        {
            Turn(rig, turned);
            tour.Picture(stop, rig);
            if (thatWay.TryGetValue(stop, out var expected))
                tour.Note($"{stop}, turned", Compare(expected, PartsOf(rig)));
            Turn(rig, tour.Size);
            if (thisWay.TryGetValue(stop, out expected))
                tour.Note($"{stop}, turned back", Compare(expected, PartsOf(rig)));
        });

        void Go((int, int) window, Action<GameRig, string> atStop) => tour.Go(leg, (rig, stop) =>
        {
            if (!Exemption.LeavesOut(this, stop))
                atStop(rig, stop);
        }, window: window);
    }

    static void Turn(GameRig rig, (int Width, int Height) size)
    {
        rig.Resize(size.Width, size.Height);
        PointerInput.Move(0, 0);
        rig.Run(Settling, 0.1);
    }

    /// <param name="Path">The names of the object and of all above it.</param>
    /// <param name="At">Its middle, in hundredths of the window's shorter side.</param>
    /// <param name="Depth">How far that lies within what is in sight, in the same units.</param>
    /// <param name="List">The path of the scroll view around it.</param>
    readonly record struct Part(string Path, Vector2 At, float Depth, string? List)
    {
        public bool IsAtEdge => Depth < Tolerance;
    }

    static Part[] PartsOf(GameRig rig)
    {
        Canvas.ForceUpdate();
        return [.. rig.Active<Graphic>().Where(static graphic => Flaws.IsSeen(graphic) && graphic is not TextLabel { Text.Length: 0 })
            .Select(PartOf).Where(static part => part.Depth >= 0)];
    }

    static Part PartOf(Graphic graphic)
    {
        var unit = Math.Min(Screen.Width, Screen.Height) / 100f;
        var at = HeadlessStage.ScreenPointOf(graphic.SceneObject) / unit;
        var depth = Math.Min(Within(at.X, 0, Screen.Width / unit), Within(at.Y, 0, Screen.Height / unit));
        if (graphic.GetComponentInParent<ScrollRect>() is not { } list)
            return new(Flaws.PathOf(graphic.Transform), at, depth, null);
        var view = list.Viewport ?? list.RectTransform;
        var inView = view.InverseTransformPoint(graphic.Transform.TransformPoint(graphic.RectTransform.Rect.Center));
        depth = Math.Min(depth, (list.Vertical ? Within(inView.Y, view.Rect.YMin, view.Rect.YMax) : Within(inView.X, view.Rect.XMin, view.Rect.XMax)) / CanvasUnit);
        return new(Flaws.PathOf(graphic.Transform), at, depth, Flaws.PathOf(list.Transform));

        static float Within(float place, float from, float to) => Math.Min(place - from, to - place);
    }

    /// <summary>Where all below an object differs in the same way, only the object is named.</summary>
    static IEnumerable<string> Compare(Part[] expected, Part[] found)
    {
        var (left, right) = (expected.ToLookup(static part => part.Path), found.ToLookup(static part => part.Path));
        var paths = left.Select(static it => it.Key).Union(right.Select(static it => it.Key))
            .ToDictionary(static path => path, path => Difference(left[path], right[path]));
        return paths.Where(static it => it.Value is not null)
            .Select(it => left[it.Key].Concat(right[it.Key]).First().List is { } list
                ? $"{list} shows something else"
                : $"{Above(it.Key, it.Value!)} {it.Value}").Distinct();

        string Above(string path, string difference)
        {
            while (path.LastIndexOf('/') is > 0 and var end
                && paths.All(it => it.Value == difference || !it.Key.StartsWith(path[..(end + 1)], StringComparison.Ordinal)))
                path = path[..end];
            return path;
        }
    }

    /// <summary>What lies at an edge may be in sight or just not.</summary>
    static string? Difference(IEnumerable<Part> expected, IEnumerable<Part> found)
    {
        var (isLost, isNew) = (HasMore(expected, found), HasMore(found, expected));
        return (isLost, isNew) switch
        {
            (true, true) => "stands elsewhere",
            (true, _) => "is missing",
            (_, true) => "has no place there",
            _ => null
        };

        static bool HasMore(IEnumerable<Part> these, IEnumerable<Part> those) => these.Count(static part => !part.IsAtEdge) > those.Count()
            || these.Any(part => !part.IsAtEdge && !those.Any(other => Vector2.Distance(part.At, other.At) <= Tolerance));
    }
}
