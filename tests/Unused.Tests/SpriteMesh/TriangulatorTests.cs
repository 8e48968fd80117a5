using System.Numerics;
using Harbinet.Graphics.SpriteMesh;

namespace Harbinet.Tests.SpriteMesh;

public class TriangulatorTests
{
    static Vector2[] Square(float x, float y, float side) => [new(x, y), new(x + side, y), new(x + side, y + side), new(x, y + side)];

    static Vector2[] Star(Vector2 center, float radius, int tips, float turn = 0) => [.. Enumerable.Range(0, tips * 2).Select(i =>
        center + new Vector2(MathF.Cos(turn + i * MathF.PI / tips), MathF.Sin(turn + i * MathF.PI / tips))
            * (i % 2 == 0 ? radius : radius * 0.45f))];

    public static TheoryData<string, Vector2[], Vector2[][]> Polygons() => new()
    {
        { "clockwise triangle", [new(0, 0), new(0, 1), new(1, 0)], [] },
        { "square", Square(0, 0, 10), [] },
        { "point on a straight edge", [new(0, 0), new(5, 0), new(10, 0), new(10, 10), new(0, 10)], [] },
        { "star", Star(Vector2.Zero, 10, 7), [] },
        { "square in square", Square(0, 0, 10), [Square(3, 3, 4)] },
        { "holes on one line", Square(0, 0, 20), [Square(2, 8, 3), Square(8, 8, 3), Square(14, 8, 3)] },
        { "holes with equal right ends", Square(0, 0, 20), [Square(10, 2, 4), Square(10, 8, 4), Square(10, 14, 4)] },
        { "bridges that share a corner", [new(0, 0), new(20, 0), new(12, 10), new(20, 20), new(0, 20)],
            [Square(2, 2, 3), Square(2, 8, 3), Square(2, 14, 3), Square(7, 9, 2)] },
        { "star holes in a star", Star(Vector2.Zero, 100, 9),
            [Star(new(-15, 0), 10, 5), Star(new(15, 3), 12, 4, 1), Star(new(0, 25), 9, 6), Star(new(0, -25), 9, 3)] },
        { "many holes", Square(0, 0, 100), [.. Enumerable.Range(0, 36).Select(static i => Star(new(9 + i % 6 * 16, 9 + i / 6 * 16), 7, 3 + i % 4, i))] },
    };

    [Theory]
    [MemberData(nameof(Polygons), DisableDiscoveryEnumeration = true)]
    public void TheTrianglesCoverThePolygonOnce(string name, Vector2[] outline, Vector2[][] holes)
    {
        var polygon = new Polygon(outline, holes);
        var triangles = TriangulatorV2.Triangulate(polygon);
        Assert.True(triangles is not null, name);
        Assert.Equal(polygon.numPoints + 2 * polygon.numHoles - 2, triangles.Length / 3);

        // Every triangle goes round clockwise, and together they have the polygon's area: then none lie over each other.
        var covered = 0f;
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var area = Area([polygon.points[triangles[i]], polygon.points[triangles[i + 1]], polygon.points[triangles[i + 2]]]);
            Assert.True(area <= 0, name);
            covered -= area;
        }

        var expected = Math.Abs(Area(outline)) - holes.Sum(static hole => Math.Abs(Area(hole)));
        Assert.InRange(covered, expected * 0.9999f, expected * 1.0001f);
    }

    [Fact]
    public void WhatCanNotBeCutGivesNothing()
    {
        Assert.Null(TriangulatorV2.Triangulate(new Polygon(Square(0, 0, 10), [Square(20, 3, 4)])));
        Assert.Empty(TriangulatorV2.Triangulate(new Polygon([new(0, 0), new(1, 1)]))!);
    }

    static float Area(Vector2[] ring)
    {
        var sum = 0f;
        for (var i = 0; i < ring.Length; i++)
            sum += ring[i].X * ring[(i + 1) % ring.Length].Y - ring[(i + 1) % ring.Length].X * ring[i].Y;
        return sum / 2;
    }
}
