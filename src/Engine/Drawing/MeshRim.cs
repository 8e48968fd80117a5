using System.Numerics;

namespace Harbinet.Engine;

/// <summary>What a mesh hands to Skia: as many colours as vertices, and as many texture coordinates or none.</summary>
readonly record struct MeshStreams(Vector2[] Vertices, Color[] Colors, Vector2[] Uv, int[] Triangles);

/// <summary>
/// Skia draws triangles with hard edges. This gives a mesh a rim, one pixel wide over its outer edges, that fades out;
/// edges between triangles stay as they are.
/// </summary>
static class MeshRim
{
    /// <summary>Beyond these many indices a mesh is a surface whose edge hardly counts.</summary>
    const int MostIndices = 30_000;

    /// <summary>Points closer than a share of a pixel are one. An odd share, so that no round number lies between two.</summary>
    const float PointsPerPixel = 7.31f;

    /// <summary>How far a sharp corner may reach, in pixels.</summary>
    const float LongestCorner = 2;

    readonly record struct Edge(int From, int To, Vector2 Outwards);

    /// <param name="pixel">The length of a pixel in the mesh's units.</param>
    public static MeshStreams Soften(MeshStreams mesh, float pixel)
    {
        if (mesh.Triangles.Length > MostIndices || pixel <= 0 || !float.IsFinite(pixel))
            return mesh;
        var points = PointsOf(mesh.Vertices, pixel);
        var rim = RimOf(mesh, points);
        var corners = Corners(mesh.Vertices.Length, points, rim);

        // The edge itself lies in the middle of the rim.
        var vertices = new Vector2[mesh.Vertices.Length + 2 * rim.Count];
        for (var i = 0; i < mesh.Vertices.Length; i++)
            vertices[i] = mesh.Vertices[i] - corners[points[i]] * pixel / 2;
        var colors = mesh.Colors;
        var uv = mesh.Uv;
        Array.Resize(ref colors, vertices.Length);
        if (uv.Length > 0)
            Array.Resize(ref uv, vertices.Length);
        var triangles = new List<int>(mesh.Triangles.Length + 6 * rim.Count);
        triangles.AddRange(mesh.Triangles);
        var next = mesh.Vertices.Length;
        foreach (var edge in rim)
        {
            triangles.AddRange([edge.From, next, next + 1, edge.From, next + 1, edge.To]);
            Fade(edge.From);
            Fade(edge.To);
        }

        return new MeshStreams(vertices, colors, uv, [.. triangles]);

        void Fade(int vertex)
        {
            vertices[next] = mesh.Vertices[vertex] + corners[points[vertex]] * pixel / 2;
            colors[next] = colors[vertex].WithAlpha(0);
            if (uv.Length > 0)
                uv[next] = uv[vertex];
            next++;
        }
    }

    /// <summary>For each vertex the first one in the same place.</summary>
    static int[] PointsOf(Vector2[] vertices, float pixel)
    {
        var known = new Dictionary<(float, float), int>(vertices.Length);
        var points = new int[vertices.Length];
        for (var i = 0; i < vertices.Length; i++)
        {
            var at = vertices[i] / pixel * PointsPerPixel;
            var place = (MathF.Round(at.X), MathF.Round(at.Y));
            if (!known.TryGetValue(place, out points[i]))
                known[place] = points[i] = i;
        }

        return points;
    }

    /// <summary>The edges that belong to one triangle only.</summary>
    static List<Edge> RimOf(MeshStreams mesh, int[] points)
    {
        var edges = new Dictionary<(int, int), Edge?>(mesh.Triangles.Length);
        for (var i = 0; i < mesh.Triangles.Length; i += 3)
        {
            var (a, b, c) = (mesh.Triangles[i], mesh.Triangles[i + 1], mesh.Triangles[i + 2]);
            if (points[a] == points[b] || points[b] == points[c] || points[c] == points[a])
                continue;
            Add(mesh.Vertices, a, b, c);
            Add(mesh.Vertices, b, c, a);
            Add(mesh.Vertices, c, a, b);
        }

        var rim = new List<Edge>();
        foreach (var edge in edges.Values)
            if (edge is { } outer)
                rim.Add(outer);
        return rim;

        void Add(Vector2[] vertices, int from, int to, int opposite)
        {
            var (one, other) = (points[from], points[to]);
            var key = one < other ? (one, other) : (other, one);
            if (edges.ContainsKey(key))
            {
                edges[key] = null;
                return;
            }

            var along = Vector2.Normalize(vertices[to] - vertices[from]);
            var outwards = new Vector2(along.Y, -along.X);
            edges[key] = new Edge(from, to, Vector2.Dot(outwards, vertices[opposite] - vertices[from]) > 0 ? -outwards : outwards);
        }
    }

    /// <summary>For each point of the rim the way outwards that keeps both of its edges one unit away.</summary>
    static Vector2[] Corners(int count, int[] points, List<Edge> rim)
    {
        var corners = new Vector2[count];
        foreach (var edge in rim)
        {
            corners[points[edge.From]] += edge.Outwards;
            corners[points[edge.To]] += edge.Outwards;
        }

        for (var i = 0; i < count; i++)
        {
            var length = corners[i].Length();
            if (length > 0)
                corners[i] *= Math.Min(2 / length, LongestCorner) / length;
        }

        return corners;
    }
}
