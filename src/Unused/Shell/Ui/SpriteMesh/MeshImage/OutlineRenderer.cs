namespace Harbinet.Graphics.SpriteMesh;

/// <summary>
/// Draws a band along an outline: a ring pushed outwards and one pulled inwards. Call <see cref="BuildOutline"/> after a change.
/// </summary>
public sealed class OutlineRenderer : Component
{
    /// <summary>A point of the outline. A sharp corner has a normal for each of its sides.</summary>
    public readonly record struct OutlineVertexData(Vector3 Vertex, Vector3[] Normals, float TicknessModifier = 0);

    MeshRenderer? _meshRenderer;
    MeshFilter? _meshFilter;
    internal OutlineVertexData[] _outlineData = [];
    /// <summary>The outer ring's vertices count first, in order; the inner ring's follow in reverse.</summary>
    internal int[] _triangles = [];
    internal float _thickness = 1;
    /// <summary>How far the inner ring lies inside the outline.</summary>
    internal float _internalPosition;
    internal Color _externalColor = Color.White;
    internal Color _internalColor = Color.White;
    Mesh? _mesh;

    public MeshRenderer? meshRenderer => _meshRenderer.OrNull() ?? (_meshRenderer = GetComponent<MeshRenderer>());

    public MeshFilter? meshFilter => _meshFilter.OrNull() ?? (_meshFilter = GetComponent<MeshFilter>());

    public void BuildOutline()
    {
        if (_outlineData.Length == 0 || _triangles.Length == 0 || meshFilter is not { } filter)
            return;
        if (!_mesh.IsPresent())
            _mesh = new Mesh { Name = Name };

        var outer = new List<Vector3>();
        var inner = new List<Vector3>();
        foreach (var point in _outlineData)
            foreach (var normal in point.Normals)
            {
                outer.Add(point.Vertex + normal * (_thickness - _internalPosition + point.TicknessModifier));
                inner.Add(point.Vertex - normal * _internalPosition);
            }

        inner.Reverse();
        _mesh.Vertices = [.. outer, .. inner];
        _mesh.Triangles = _triangles;
        _mesh.Colors = [.. Enumerable.Repeat(_externalColor, outer.Count), .. Enumerable.Repeat(_internalColor, inner.Count)];
        filter.Mesh = _mesh;
    }

    protected override void OnDestroy() => Destroy(_mesh);
}
