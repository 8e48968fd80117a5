namespace Harbinet.Graphics.SpriteMesh;

/// <summary>
/// Cuts a polygon into triangles by its ears, the corners that stick out with nothing in them. Holes are first joined to
/// the outline by bridges, two edges on top of each other.
/// </summary>
public static class TriangulatorV2
{
    /// <summary>A corner of the ring that is being clipped. The two ends of a bridge stand in it twice.</summary>
    sealed class Vertex(Vector2 position, int index, bool isConvex)
    {
        public readonly Vector2 position = position;
        public readonly int index = index;
        public bool isConvex = isConvex;
    }

    readonly record struct HoleData(int holeIndex, int bridgeIndex, Vector2 bridgePoint);

    /// <returns>
    /// Three indices into <see cref="Polygon.points"/> for each triangle, clockwise; null when the polygon can't be cut,
    /// because it crosses itself or a hole lies outside.
    /// </returns>
    public static int[]? Triangulate(Polygon polygon)
    {
        var ring = GenerateVertexList(polygon);
        if (ring is null)
            return Abort();
        var triangles = new List<int>(3 * Math.Max(0, ring.Count - 2));
        while (ring.Count > 2)
        {
            var ear = ring.First;
            while (ear is not null
                && !(ear.Value.isConvex && !TriangleContainsVertex(Before(ear).Value, ear.Value, After(ear).Value, ring)))
                ear = ear.Next;
            if (ear is null)
                return Abort();

            var (before, after) = (Before(ear), After(ear));
            triangles.AddRange([after.Value.index, ear.Value.index, before.Value.index]);
            ring.Remove(ear);
            // What sticks out goes on doing so; others may do so now.
            UpdateConvex(before);
            UpdateConvex(after);
        }

        return [.. triangles];
    }

    static int[]? Abort()
    {
        Log.Error("Error triangulating mesh. Aborted.");
        return null;
    }

    /// <summary>The outline with every hole bridged in; null when a hole has nothing to its right.</summary>
    static LinkedList<Vertex>? GenerateVertexList(Polygon polygon)
    {
        var ring = new LinkedList<Vertex>();
        for (var i = 0; i < polygon.numHullPoints; i++)
            ring.AddLast(new Vertex(polygon.points[i], i, false));
        for (var at = ring.First; at is not null; at = at.Next)
            UpdateConvex(at);

        // From the right: the bridge of a hole may end at another one that is already part of the ring.
        var holes = Enumerable.Range(0, polygon.numHoles).Where(hole => polygon.numPointsPerHole[hole] > 0)
            .Select(hole => Bridge(polygon, hole)).OrderByDescending(static hole => hole.bridgePoint.X);
        foreach (var hole in holes)
        {
            if (FindBridgeEnd(ring, hole.bridgePoint) is not { } end)
                return null;
            Splice(ring, end, polygon, hole);
        }

        return ring;
    }

    /// <summary>The hole's rightmost point.</summary>
    static HoleData Bridge(Polygon polygon, int hole)
    {
        var best = 0;
        for (var i = 1; i < polygon.numPointsPerHole[hole]; i++)
            if (polygon.GetHolePoint(i, hole).X > polygon.GetHolePoint(best, hole).X)
                best = i;
        return new HoleData(hole, best, polygon.GetHolePoint(best, hole));
    }

    /// <summary>A corner of the ring that can be seen from a point inside.</summary>
    static LinkedListNode<Vertex>? FindBridgeEnd(LinkedList<Vertex> ring, Vector2 from)
    {
        // The inside lies to the left of every edge, so a ray to the right leaves it through one that goes up.
        LinkedListNode<Vertex>? end = null;
        var nearest = float.MaxValue;
        for (var at = ring.First; at is not null; at = at.Next)
        {
            var (low, high) = (at.Value.position, After(at).Value.position);
            if (low.Y > from.Y || high.Y <= from.Y)
                continue;
            var x = low.X + (from.Y - low.Y) / (high.Y - low.Y) * (high.X - low.X);
            if (x < from.X || x >= nearest)
                continue;
            nearest = x;
            end = low.X > high.X ? at : After(at);
        }

        if (end is null)
            return null;

        // Corners between the point and that end would be in the way. The one closest to the ray is free.
        var (ray, corner) = (new Vector2(nearest, from.Y), end.Value.position);
        for (var at = ring.First; at is not null; at = at.Next)
        {
            if (at.Value.isConvex || at.Value.index == end.Value.index || !Maths2D.PointInTriangle(from, ray, corner, at.Value.position))
                continue;
            var (distance, best) = (Math.Abs(from.Y - at.Value.position.Y), Math.Abs(from.Y - end.Value.position.Y));
            // Of the copies of one corner, the one that opens towards the point.
            if (distance < best || (distance == best && Opens(at, from) && !Opens(end, from)))
                end = at;
        }

        return end;
    }

    /// <summary>Goes from the ring to the hole, round it and back.</summary>
    static void Splice(LinkedList<Vertex> ring, LinkedListNode<Vertex> end, Polygon polygon, HoleData hole)
    {
        var at = end;
        var size = polygon.numPointsPerHole[hole.holeIndex];
        for (var i = 0; i <= size; i++)
        {
            var index = polygon.IndexOfPointInHole((hole.bridgeIndex + i) % size, hole.holeIndex);
            at = ring.AddAfter(at, new Vertex(polygon.points[index], index, false));
        }

        at = ring.AddAfter(at, new Vertex(end.Value.position, end.Value.index, false));
        for (var i = 0; i < size + 3; i++, at = Before(at))
            at.Value.isConvex = IsConvex(at);
    }

    /// <summary>Whether some corner that turns inwards lies in the triangle; only such a one can be the first to reach into it.</summary>
    static bool TriangleContainsVertex(Vertex v0, Vertex v1, Vertex v2, LinkedList<Vertex> vertsInClippedPolygon)
    {
        for (var at = vertsInClippedPolygon.First; at is not null; at = at.Next)
        {
            var vertex = at.Value;
            if (!vertex.isConvex && vertex.index != v0.index && vertex.index != v1.index && vertex.index != v2.index
                && Maths2D.PointInTriangle(v0.position, v1.position, v2.position, vertex.position))
                return true;
        }

        return false;
    }

    /// <summary>Straight corners don't count.</summary>
    static bool IsConvex(Vector2 v0, Vector2 v1, Vector2 v2) => Maths2D.SideOfLine(v0, v2, v1) == -1;

    static bool IsConvex(LinkedListNode<Vertex> at) => IsConvex(Before(at).Value.position, at.Value.position, After(at).Value.position);

    static void UpdateConvex(LinkedListNode<Vertex> at)
    {
        if (!at.Value.isConvex)
            at.Value.isConvex = IsConvex(at);
    }

    /// <summary>Whether the way from the corner to the point begins inside the ring.</summary>
    static bool Opens(LinkedListNode<Vertex> at, Vector2 to)
    {
        var (before, corner, after) = (Before(at).Value.position, at.Value.position, After(at).Value.position);
        var (leftOfFirst, leftOfSecond) = (Maths2D.SideOfLine(before, corner, to) > 0, Maths2D.SideOfLine(corner, after, to) > 0);
        return at.Value.isConvex ? leftOfFirst && leftOfSecond : leftOfFirst || leftOfSecond;
    }

    static LinkedListNode<Vertex> After(LinkedListNode<Vertex> at) => at.Next ?? at.List!.First!;

    static LinkedListNode<Vertex> Before(LinkedListNode<Vertex> at) => at.Previous ?? at.List!.Last!;
}
