/*
 * Joins an outline and its holes into one point array, so that a single index names any corner.
 * The constructor works out where each hole starts from the lengths alone, which turning a ring
 * doesn't change, and the hole methods add that start to a position within the hole. Indices refer
 * to points, not to hull, whose order may be the reverse.
 */
namespace Harbinet.Graphics.SpriteMesh;

/// <summary>An outline with holes. The outline is kept counter-clockwise and the holes clockwise, however they were given.</summary>
public sealed class Polygon
{
    /// <summary>The outline's points, then those of each hole.</summary>
    public readonly Vector2[] points;
    /// <summary>The outline as it was given.</summary>
    public readonly Vector2[] hull;
    public readonly int numPoints;
    public readonly int numHullPoints;
    public readonly int[] numPointsPerHole;
    public readonly int numHoles;
    readonly int[] holeStartIndices;

    public Polygon(Vector2[] hull) : this(hull, []) { }

    public Polygon(Vector2[] hull, Vector2[][] holes)
    {
        this.hull = hull;
        numHullPoints = hull.Length;
        numHoles = holes.Length;
        numPointsPerHole = Array.ConvertAll(holes, static hole => hole.Length);
        holeStartIndices = new int[numHoles];
        numPoints = numHullPoints;
        for (var i = 0; i < numHoles; i++)
        {
            // An outline of 4 with holes of 3 and 5 starts them at 4 and 7 and leaves numPoints at
            // 12.
            holeStartIndices[i] = numPoints;
            numPoints += holes[i].Length;
        }

        points = [.. Turned(hull, counterClockwise: true), .. holes.SelectMany(static hole => Turned(hole, counterClockwise: false))];
    }

    public static bool PointsAreCounterClockwise(Vector2[] testPoints)
    {
        var sum = 0f;
        for (var i = 0; i < testPoints.Length; i++)
        {
            var (at, next) = (testPoints[i], testPoints[(i + 1) % testPoints.Length]);
            // Adds up to twice the signed area, negative when counter-clockwise: the square (0,
            // 0), (1, 0), (1, 1), (0, 1) gives -2.
            sum += (next.X - at.X) * (next.Y + at.Y);
        }

        return sum < 0;
    }

    public int IndexOfFirstPointInHole(int holeIndex) => holeStartIndices[holeIndex];

    public int IndexOfPointInHole(int index, int holeIndex) => holeStartIndices[holeIndex] + index;

    public Vector2 GetHolePoint(int index, int holeIndex) => points[IndexOfPointInHole(index, holeIndex)];

    static IEnumerable<Vector2> Turned(Vector2[] ring, bool counterClockwise) =>
        PointsAreCounterClockwise(ring) == counterClockwise ? ring : ring.Reverse();
}
