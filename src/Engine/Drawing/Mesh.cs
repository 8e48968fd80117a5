using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// Triangles with colours and two texture channels. Assign whole arrays; a changed array shows once it is assigned again.
/// </summary>
public sealed class Mesh : EngineObject
{
    /// <summary>Skia counts a part's vertices with 16 bits.</summary>
    const int MostVertices = 65_535;

    readonly List<SKVertices> prepared = [];
    Vector3[] vertices = [];
    Color[] colors = [];
    Vector2[] uv = [];
    Vector2[] uv2 = [];
    int[] triangles = [];
    Rect? bounds;
    Vector2? textureSize;
    bool isPrepared;
    float preparedPixel;
    SKImage? shaderImage;
    SKShader? shader;

    public Vector3[] Vertices { get => vertices; set => Set(ref vertices, value); }

    public Color[] Colors { get => colors; set => Set(ref colors, value); }

    /// <summary>Texture coordinates from 0 to 1, from the lower left.</summary>
    public Vector2[] Uv { get => uv; set => Set(ref uv, value); }

    public Vector2[] Uv2 { get => uv2; set => Set(ref uv2, value); }

    /// <summary>Three indices into the vertices for each triangle.</summary>
    public int[] Triangles { get => triangles; set => Set(ref triangles, value); }

    public int VertexCount => vertices.Length;

    /// <summary>The smallest rectangle round the vertices.</summary>
    public Rect Bounds => bounds ??= ComputeBounds();

    /// <summary>How large the whole texture lies on the triangles, in local units: a tiled mesh shows it many times over.</summary>
    internal Vector2 TextureSize => textureSize ??= MeasureTexture();

    public void Clear()
    {
        (vertices, colors, uv, uv2, triangles) = ([], [], [], [], []);
        Changed();
    }

    /// <summary>
    /// The triangles as Skia takes them, made once after each change and again when they are shown much larger or smaller.
    /// </summary>
    /// <param name="pixel">The length of a pixel in the mesh's units.</param>
    internal IReadOnlyList<SKVertices> Prepared(float pixel)
    {
        if (isPrepared && pixel / preparedPixel is > 0.8f and < 1.25f)
            return prepared;
        Forget();
        (isPrepared, preparedPixel) = (true, pixel);
        if (triangles.Length == 0)
            return prepared;
        if (triangles.Length % 3 != 0)
            throw new InvalidOperationException($"The mesh '{Name}' has {triangles.Length} indices; three make a triangle.");
        foreach (var index in triangles)
            if ((uint)index >= (uint)vertices.Length)
                throw new InvalidOperationException($"The mesh '{Name}' names vertex {index}, but has {vertices.Length}.");

        var streams = MeshRim.Soften(Streams(), pixel);
        if (streams.Vertices.Length <= MostVertices)
        {
            Prepare(streams, null, Array.ConvertAll(streams.Triangles, static index => (ushort)index));
            return prepared;
        }

        for (var from = 0; from < streams.Triangles.Length; from += MostVertices)
            Prepare(streams, streams.Triangles.AsSpan(from, Math.Min(MostVertices, streams.Triangles.Length - from)).ToArray(), null);
        return prepared;
    }

    /// <summary>The texture as a unit square, so that its size in pixels may change under the same vertices.</summary>
    internal SKShader ShaderFor(SKImage image)
    {
        if (!ReferenceEquals(image, shaderImage))
        {
            shader?.Dispose();
            shaderImage = image;
            shader = image.ToShader(
                SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear),
                SKMatrix.CreateScale(1f / image.Width, 1f / image.Height));
        }

        return shader!;
    }

    internal override void DestroyNow()
    {
        base.DestroyNow();
        Forget();
        shader?.Dispose();
        (shader, shaderImage) = (null, null);
    }

    MeshStreams Streams()
    {
        var all = new Color[vertices.Length];
        for (var i = 0; i < all.Length; i++)
            all[i] = i < colors.Length ? colors[i] : Color.White;
        return new MeshStreams(
            Array.ConvertAll(vertices, static at => new Vector2(at.X, at.Y)), all, uv.Length == vertices.Length ? uv : [], triangles);
    }

    /// <param name="chosen">The vertices to take in this order; all of them without it.</param>
    void Prepare(in MeshStreams streams, int[]? chosen, ushort[]? indices)
    {
        var count = chosen?.Length ?? streams.Vertices.Length;
        var points = new SKPoint[count];
        var skiaColors = new SKColor[count];
        var coordinates = streams.Uv.Length > 0 ? new SKPoint[count] : null;
        for (var i = 0; i < count; i++)
        {
            var at = chosen?[i] ?? i;
            points[i] = new SKPoint(streams.Vertices[at].X, streams.Vertices[at].Y);
            skiaColors[i] = streams.Colors[at].ToSkia();
            if (coordinates is not null)
                coordinates[i] = new SKPoint(streams.Uv[at].X, 1 - streams.Uv[at].Y);
        }

        prepared.Add(SKVertices.CreateCopy(SKVertexMode.Triangles, points, coordinates, skiaColors, indices));
    }

    Rect ComputeBounds()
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

    Vector2 MeasureTexture()
    {
        var (lengths, shares) = (Vector2.Zero, Vector2.Zero);
        for (var i = 0; i < triangles.Length; i++)
        {
            var (from, to) = (triangles[i], triangles[i % 3 == 2 ? i - 2 : i + 1]);
            lengths += Vector2.Abs(new Vector2(vertices[to].X - vertices[from].X, vertices[to].Y - vertices[from].Y));
            shares += Vector2.Abs(uv[to] - uv[from]);
        }

        return new Vector2(shares.X > 0 ? lengths.X / shares.X : Bounds.Width, shares.Y > 0 ? lengths.Y / shares.Y : Bounds.Height);
    }

    void Forget()
    {
        foreach (var part in prepared)
            part.Dispose();
        prepared.Clear();
    }

    void Set<T>(ref T[] field, T[] value)
    {
        field = value;
        Changed();
    }

    void Changed()
    {
        isPrepared = false;
        (bounds, textureSize) = (null, null);
        World.NeedsDrawing();
    }
}
