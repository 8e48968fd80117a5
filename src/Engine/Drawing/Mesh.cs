using System.Numerics;

namespace Harbinet.Engine;

/// <summary>Triangles with colours and two texture channels. Assign whole arrays; a changed array shows once it is assigned again.</summary>
public sealed class Mesh : EngineObject
{
    Vector3[] vertices = [];
    Color[] colors = [];
    Vector2[] uv = [];
    Vector2[] uv2 = [];
    int[] triangles = [];

    public Vector3[] Vertices { get => vertices; set => Set(ref vertices, value); }

    public Color[] Colors { get => colors; set => Set(ref colors, value); }

    /// <summary>Texture coordinates from 0 to 1, from the lower left.</summary>
    public Vector2[] Uv { get => uv; set => Set(ref uv, value); }

    public Vector2[] Uv2 { get => uv2; set => Set(ref uv2, value); }

    /// <summary>Three indices into the vertices for each triangle.</summary>
    public int[] Triangles { get => triangles; set => Set(ref triangles, value); }

    public int VertexCount => vertices.Length;

    /// <summary>The smallest rectangle round the vertices.</summary>
    public Rect Bounds
    {
        get
        {
            if (vertices.Length == 0)
                return default;
            var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
            foreach (var vertex in vertices)
            {
                min = Vector2.Min(min, new Vector2(vertex.X, vertex.Y));
                max = Vector2.Max(max, new Vector2(vertex.X, vertex.Y));
            }

            return Rect.FromMinMax(min, max);
        }
    }

    /// <summary>Grows with every change.</summary>
    internal int Version { get; private set; }

    public void Clear()
    {
        (vertices, colors, uv, uv2, triangles) = ([], [], [], [], []);
        Changed();
    }

    void Set<T>(ref T[] field, T[] value)
    {
        field = value;
        Changed();
    }

    void Changed()
    {
        Version++;
        World.NeedsDrawing();
    }
}
