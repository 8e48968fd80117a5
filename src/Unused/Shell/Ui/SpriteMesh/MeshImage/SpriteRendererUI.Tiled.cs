namespace Harbinet.Graphics.SpriteMesh;

// The sprite over and over from the lower left corner. Every piece of texture is a quad of its own: one for each tile,
// or up to four where the offset lets the texture wrap within the tile.
public sealed partial class SpriteRendererUI
{
    /// <summary>A stretch of the rectangle along one axis with the stretch of texture that it shows.</summary>
    readonly record struct TileSpan(float From, float To, float TextureFrom, float TextureTo);

    void BuildTiledVertex(Mesh mesh)
    {
        var (columns, rows) = TileSpans();
        var vertices = new Vector3[columns.Count * rows.Count * 4];
        var next = 0;
        foreach (var column in columns)
            foreach (var row in rows)
            {
                vertices[next++] = new Vector3(column.From, row.From, 0);
                vertices[next++] = new Vector3(column.From, row.To, 0);
                vertices[next++] = new Vector3(column.To, row.To, 0);
                vertices[next++] = new Vector3(column.To, row.From, 0);
            }

        mesh.Vertices = vertices;
    }

    void BuildTiledUvs(Mesh mesh, UVinversionUtility inversionUtility)
    {
        var (columns, rows) = TileSpans();
        var (from, size) = (inversionUtility.BottomLeft, inversionUtility.TopRight - inversionUtility.BottomLeft);
        var uvs = new Vector2[columns.Count * rows.Count * 4];
        var next = 0;
        foreach (var column in columns)
            foreach (var row in rows)
            {
                uvs[next++] = from + size * new Vector2(column.TextureFrom, row.TextureFrom);
                uvs[next++] = from + size * new Vector2(column.TextureFrom, row.TextureTo);
                uvs[next++] = from + size * new Vector2(column.TextureTo, row.TextureTo);
                uvs[next++] = from + size * new Vector2(column.TextureTo, row.TextureFrom);
            }

        mesh.Uv = uvs;
    }

    /// <summary>Tiles keep their own colours.</summary>
    void BuildTiledColors(Mesh mesh) => Paint(mesh, Color.White);

    void BuildTiledTriangles(Mesh mesh)
    {
        var triangles = new int[mesh.VertexCount / 4 * QuadTriangles.Length];
        for (var i = 0; i < triangles.Length; i++)
            triangles[i] = i / QuadTriangles.Length * 4 + QuadTriangles[i % QuadTriangles.Length];
        mesh.Triangles = triangles;
    }

    (List<TileSpan> Columns, List<TileSpan> Rows) TileSpans()
    {
        var rect = MyRect.Rect;
        var tile = _sprite!.Rect.Size * _tiledScale;
        return (Spans(rect.X, rect.Width, tile.X, _tiledOffset.X), Spans(rect.Y, rect.Height, tile.Y, _tiledOffset.Y));
    }

    /// <param name="offset">From which share of a tile on its texture begins anew.</param>
    List<TileSpan> Spans(float start, float length, float tile, float offset)
    {
        var spans = new List<TileSpan>();
        // Tiles without an extent would never fill anything.
        if (!(tile > 0 && length > 0))
            return spans;
        var split = HasOffset ? Math.Clamp(offset, 0, 1) : 0;
        var whole = (int)MathF.Floor(length / tile);
        for (var i = 0; i < whole; i++)
            Add(start + i * tile, 1);
        if (!_integerTiling)
            Add(start + whole * tile, length / tile - whole);
        return spans;

        void Add(float at, float share)
        {
            if (HasOffset)
                spans.Add(new TileSpan(at, at + Math.Min(share, split) * tile, 1 - split, 1 - split + Math.Min(share, split)));
            if (!HasOffset || share > split || share == 1)
                spans.Add(new TileSpan(at + split * tile, at + share * tile, 0, share - split));
        }
    }
}
