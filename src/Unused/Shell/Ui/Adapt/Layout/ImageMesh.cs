namespace Zivazo;

/// <summary>
/// A sprite as one four-cornered mesh on a canvas. Each corner can be moved, coloured, and given two numbers for a
/// shader. Corners count from the lower left clockwise.
/// </summary>
public sealed class ImageMesh : Component
{
    // Which parts an animation moves; only those are brought up to date after it.
    public bool vertexAnimation;
    public bool colorAnimation;

    /// <summary>Also lets a build write the numbers for the shader.</summary>
    public bool customDataAnimation;

    static readonly int[] TwoTriangles = [0, 1, 2, 0, 2, 3];

    RectTransform? _rect;
    CanvasRenderer? my_canvasRenderer;
    Mesh? _mesh;
    Vector2 _bottomLeftOffset, _topLeftOffset, _topRightOffset, _bottomRightOffset;
    Sprite? _sprite;
    Material? _material;
    bool _usePerVertexColor;
    Color _bottomLeftColor = Color.White, _topLeftColor = Color.White, _topRightColor = Color.White, _bottomRightColor = Color.White;
    Vector2 _bottomLeftCustomData, _topLeftCustomData, _topRightCustomData, _bottomRightCustomData;

    public RectTransform Rect => _rect ??= RectTransform;

    public CanvasRenderer MyCanvasRenderer => my_canvasRenderer.OrNull() ?? (my_canvasRenderer = SceneObject.GetOrAdd<CanvasRenderer>());

    internal Mesh? Mesh => _mesh.OrNull();

    public Vector2 VertexOffsetsBottomLeft { get => _bottomLeftOffset; set => Set(ref _bottomLeftOffset, value); }
    public Vector2 VertexOffsetsTopLeft { get => _topLeftOffset; set => Set(ref _topLeftOffset, value); }
    public Vector2 VertexOffsetsTopRight { get => _topRightOffset; set => Set(ref _topRightOffset, value); }
    public Vector2 VertexOffsetsBottomRight { get => _bottomRightOffset; set => Set(ref _bottomRightOffset, value); }

    public Sprite? MySprite { get => _sprite; set => Set(ref _sprite, value); }

    public Material? MyMaterial { get => _material; set => Set(ref _material, value); }

    /// <summary>Off, the lower left colour holds for all corners.</summary>
    public bool UsePerVertexColor { get => _usePerVertexColor; set => Set(ref _usePerVertexColor, value); }

    /// <summary>Kept for the scene's author.</summary>
    public bool ColorOnly { get; set; }

    /// <inheritdoc cref="ColorOnly"/>
    public bool UseCustomData { get; set; }

    public Color BottomLeftVertexColor { get => _bottomLeftColor; set => Set(ref _bottomLeftColor, value); }
    public Color TopLeftVertexColor { get => _topLeftColor; set => Set(ref _topLeftColor, value); }
    public Color TopRightVertexColor { get => _topRightColor; set => Set(ref _topRightColor, value); }
    public Color BottomRightVertexColor { get => _bottomRightColor; set => Set(ref _bottomRightColor, value); }

    public Vector2 VertexBottomLeftCustomData { get => _bottomLeftCustomData; set => SetData(ref _bottomLeftCustomData, value); }
    public Vector2 VertexTopLeftCustomData { get => _topLeftCustomData; set => SetData(ref _topLeftCustomData, value); }
    public Vector2 VertexTopRightCustomData { get => _topRightCustomData; set => SetData(ref _topRightCustomData, value); }
    public Vector2 VertexBottomRightCustomData { get => _bottomRightCustomData; set => SetData(ref _bottomRightCustomData, value); }

    public void BuildMesh()
    {
        _mesh = _mesh.OrNull() ?? new Mesh { Name = Name };
        SetVertices(_mesh);
        if (_sprite.IsPresent())
            SetTextureCoordinates(_mesh, _sprite);
        _mesh.Triangles = TwoTriangles;
        SetColors(_mesh);
        if (customDataAnimation)
            SetCustomData(_mesh);
        MyCanvasRenderer.SetMaterial(_material, _sprite.OrNull()?.Texture);
        MyCanvasRenderer.SetMesh(_mesh);
    }

    protected override void OnEnable() => BuildMesh();

    protected override void OnDisable() => my_canvasRenderer.OrNull()?.Clear();

    protected override void OnDestroy() => Destroy(_mesh);

    protected override void OnSettingChanged()
    {
        if (IsActiveAndEnabled)
            BuildMesh();
    }

    protected override void OnRectChanged()
    {
        if (!IsActiveAndEnabled || !_mesh.IsPresent())
            return;
        SetVertices(_mesh);
        MyCanvasRenderer.SetMesh(_mesh);
    }

    protected override void OnAnimationApplied()
    {
        if (!IsActiveAndEnabled || !_mesh.IsPresent())
            return;
        if (colorAnimation)
            SetColors(_mesh);
        if (vertexAnimation)
            SetVertices(_mesh);
        if (customDataAnimation)
            SetCustomData(_mesh);
        MyCanvasRenderer.SetMesh(_mesh);
    }

    void SetVertices(Mesh mesh)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        Rect.GetLocalCorners(corners);
        mesh.Vertices =
        [
            new Vector3(corners[0] + _bottomLeftOffset, 0), new Vector3(corners[1] + _topLeftOffset, 0),
            new Vector3(corners[2] + _topRightOffset, 0), new Vector3(corners[3] + _bottomRightOffset, 0),
        ];
    }

    static void SetTextureCoordinates(Mesh mesh, Sprite sprite)
    {
        var texture = new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        var (from, to) = (sprite.Rect.Min / texture, sprite.Rect.Max / texture);
        mesh.Uv = [from, new Vector2(from.X, to.Y), to, new Vector2(to.X, from.Y)];
    }

    void SetColors(Mesh mesh) => mesh.Colors = _usePerVertexColor
        ? [_bottomLeftColor, _topLeftColor, _topRightColor, _bottomRightColor]
        : [_bottomLeftColor, _bottomLeftColor, _bottomLeftColor, _bottomLeftColor];

    void SetCustomData(Mesh mesh) =>
        mesh.Uv2 = [_bottomLeftCustomData, _topLeftCustomData, _topRightCustomData, _bottomRightCustomData];

    /// <summary>Shows the next time that the mesh is handed on.</summary>
    void SetData(ref Vector2 field, Vector2 value)
    {
        field = value;
        if (_mesh.IsPresent())
            SetCustomData(_mesh);
    }
}
