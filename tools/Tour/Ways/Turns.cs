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
    /// <param name="List">The path of the scroll view around it.</param>
    readonly record struct Part(string Path, Vector2 At, string? List);

    static Part[] PartsOf(GameRig rig)
    {
        Canvas.ForceUpdate();
        var unit = Math.Min(Screen.Width, Screen.Height) / 100f;
        return
        [
            .. rig.Active<Graphic>().Where(Flaws.IsSeen).Select(graphic => new Part(PathOf(graphic.Transform), HeadlessStage.ScreenPointOf(graphic.SceneObject) / unit, ListAround(graphic)))
                .Where(part => part.At.X >= 0 && part.At.Y >= 0 && part.At.X <= Screen.Width / unit && part.At.Y <= Screen.Height / unit),
        ];
    }

    static string? ListAround(Graphic graphic) => graphic.GetComponentInParent<ScrollRect>() is { } list ? PathOf(list.Transform) : null;

    static string PathOf(Transform? at) => at is null ? "" : at.Parent is null ? at.Name : $"{PathOf(at.Parent)}/{at.Name}";

    /// <summary>Where all below an object differs in the same way, only the object is named.</summary>
    static IEnumerable<string> Compare(Part[] expected, Part[] found)
    {
        var (left, right) = (expected.ToLookup(static part => part.Path), found.ToLookup(static part => part.Path));
        var paths = left.Select(static it => it.Key).Union(right.Select(static it => it.Key)).ToDictionary(static path => path, path => Difference(left[path], right[path]));
        return paths.Where(static it => it.Value is not null)
            .Select(it => left[it.Key].Concat(right[it.Key]).First().List is { } list ? $"{list} shows something else" : $"{Above(it.Key, it.Value!)} {it.Value}").Distinct();

        string Above(string path, string difference)
        {
            while (path.LastIndexOf('/') is > 0 and var end && paths.All(it => it.Value == difference || !it.Key.StartsWith(path[..(end + 1)], StringComparison.Ordinal)))
                path = path[..end];
            return path;
        }
    }

    static string? Difference(IEnumerable<Part> expected, IEnumerable<Part> found)
    {
        var (wanted, there) = (expected.Count(), found.Count());
        if (wanted != there)
            return there < wanted ? "is missing" : "has no place there";
        return expected.Max(part => found.Min(other => Vector2.Distance(part.At, other.At))) > Tolerance ? "stands elsewhere" : null;
    }
}
