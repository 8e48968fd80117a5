using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.Graphics.SpriteMesh;

/// <summary>
/// Draws a sprite as a mesh over its layout rectangle, so that it sorts with sprites and particles: simple, sliced,
/// tiled or filled, with a colour for each corner.
/// </summary>
public sealed partial class SpriteRendererUI : SetterBehaviour<SpriteRendererUI>
{
    public enum Type
    {
        Simple,
        Sliced,
        Tiled,
        Filled,
    }

    public enum FillType
    {
        Radial,
        Horizontal,
        Vertical,
        Diagonal,
    }

    /// <summary>How a simple image keeps its sprite's shape.</summary>
    public enum PreserveAspect
    {
        Off,
        On,
        ConstrainToX,
        ConstrainToY,
    }

    MeshRenderer? _meshRenderer;
    MeshFilter? _meshFilter;
    Mesh? _mesh;
    MaterialPropertyBlock? _propBlock;

    // Corners stand in the order bottom left, top left, top right, bottom right everywhere.
    internal Vector2 _bottomLeftOffset;
    internal Vector2 _topLeftOffset;
    internal Vector2 _topRightOffset;
    internal Vector2 _bottomRightOffset;
    public Sprite? _sprite;
    internal Type _type;
    internal Vector2 _tiledScale = Vector2.One;
    internal Vector2 _tiledOffset;
    internal bool _usePerVertexColor;
    internal OutlineRenderer? _outlineRenderer;
    internal bool _invertX;
    internal bool _invertY;
    internal PreserveAspect _preserveAspect;
    internal bool _integerTiling;
    internal FillType _fillType;
    internal float _fillAmount = 1;
    internal bool _clockWise = true;
    internal bool _leftToRight;
    internal bool _topToBottom;
    internal bool _leftToRightDiagonal;
    internal Color _bottomLeftColor = Color.White;
    internal Color _topLeftColor = Color.White;
    internal Color _topRightColor = Color.White;
    internal Color _bottomRightColor = Color.White;
    internal Color _centerColor = Color.White;
    internal float _alpha = 1;
    internal bool _filled = true;
    internal int _pixelPerUnitModifier;
    internal Vector2 _bottomLeftCustomData;
    internal Vector2 _topLeftCustomData;
    internal Vector2 _topRightCustomData;
    internal Vector2 _bottomRightCustomData;

    // An outline for the simple image instead of its four corners, in the sprite's pixels from its middle.
    internal Vector2 _spriteSize;
    internal Vector2[] _outlines = [];
    internal int[] _triangles = [];

    public RectTransform MyRect => RectTransform;

    /// <summary>The renderer beside it; one that has to be made sorts in front of the mesh image above.</summary>
    public MeshRenderer meshRenderer => _meshRenderer.OrNull() ?? (_meshRenderer = GetComponent<MeshRenderer>() ?? Reset());

    public MeshFilter meshFilter => _meshFilter.OrNull() ?? (_meshFilter = SceneObject.GetOrAdd<MeshFilter>());

    /// <summary>Another sprite also drops the outline, which was drawn round the former one.</summary>
    public Sprite? MySprite
    {
        get => _sprite;
        set
        {
            var hadOutline = HasOutlineData;
            (_outlines, _triangles) = ([], []);
            if (!IsAligned(value, ref _sprite) || hadOutline)
                BuildMesh();
        }
    }

    public Type type { get => _type; set => Setter(ref _type, value, Rebuild); }

    /// <summary>The size of a tile in sizes of the sprite; a pixel of the sprite counts as one unit.</summary>
    public Vector2 TiledScale { get => _tiledScale; set => Setter(ref _tiledScale, value, Rebuild); }

    /// <summary>Shifts the picture within every tile, in shares of it; what leaves on one side comes in on the other.</summary>
    public Vector2 TiledOffset { get => _tiledOffset; set => Setter(ref _tiledOffset, value, Rebuild); }

    /// <summary>Draws only tiles that fit whole.</summary>
    public bool IntegerTiling { get => _integerTiling; set => Setter(ref _integerTiling, value, Rebuild); }

    public FillType SpriteFillType { get => _fillType; set => Setter(ref _fillType, value, Rebuild); }

    /// <summary>The share of a filled image that shows, from 0 to 1.</summary>
    public float FillAmount { get => _fillAmount; set => Setter(ref _fillAmount, value, Rebuild); }

    public bool ClockWise { get => _clockWise; set => Setter(ref _clockWise, value, Rebuild); }

    public bool LeftToRightHorizontal { get => _leftToRight; set => Setter(ref _leftToRight, value, Rebuild); }

    public bool TopToBottom { get => _topToBottom; set => Setter(ref _topToBottom, value, Rebuild); }

    public bool LeftToRightDiagonal { get => _leftToRightDiagonal; set => Setter(ref _leftToRightDiagonal, value, Rebuild); }

    // How far the corners of a simple image are moved.
    public Vector2 VertexOffsetsBottomLeft { get => _bottomLeftOffset; set => Setter(ref _bottomLeftOffset, value, Reshape); }
    public Vector2 VertexOffsetsTopLeft { get => _topLeftOffset; set => Setter(ref _topLeftOffset, value, Reshape); }
    public Vector2 VertexOffsetsTopRight { get => _topRightOffset; set => Setter(ref _topRightOffset, value, Reshape); }
    public Vector2 VertexOffsetsBottomRight { get => _bottomRightOffset; set => Setter(ref _bottomRightOffset, value, Reshape); }

    public PreserveAspect PreserveAspectMode { get => _preserveAspect; set => Setter(ref _preserveAspect, value, Reshape); }

    /// <summary>Makes the borders of a sliced image narrower; ignored when it would leave no pixels per unit.</summary>
    public int PixelPerUnitModifier
    {
        get => _pixelPerUnitModifier;
        set
        {
            if (_sprite.IsPresent() && _sprite.PixelsPerUnit + value > 0)
                Setter(ref _pixelPerUnitModifier, value, Reshape);
        }
    }

    public bool InvertX { get => _invertX; set => Setter(ref _invertX, value, Mirror); }

    public bool InvertY { get => _invertY; set => Setter(ref _invertY, value, Mirror); }

    /// <summary>A sliced image also shows its middle.</summary>
    public bool Filled { get => _filled; set => Setter(ref _filled, value, static it => it.SetTriangles(it._mesh)); }

    /// <summary>Without it the whole image has the bottom left colour.</summary>
    public bool UsePerVertexColor { get => _usePerVertexColor; set => Setter(ref _usePerVertexColor, value, Recolor); }

    public Color BottomLeftVertexColor { get => _bottomLeftColor; set => Setter(ref _bottomLeftColor, value, Recolor); }
    public Color TopLeftVertexColor { get => _topLeftColor; set => Setter(ref _topLeftColor, value, Recolor); }
    public Color TopRightVertexColor { get => _topRightColor; set => Setter(ref _topRightColor, value, Recolor); }
    public Color BottomRightVertexColor { get => _bottomRightColor; set => Setter(ref _bottomRightColor, value, Recolor); }

    /// <summary>The colour in the middle of a sliced image and at the hub of a radial fill.</summary>
    public Color CenterVertexColor { get => _centerColor; set => Setter(ref _centerColor, value, Recolor); }

    /// <summary>Multiplied with every colour; follows the nearest canvas group above.</summary>
    public float Alpha { get => _alpha; set => Setter(ref _alpha, value, Recolor); }

    // Values for the material's shader at the corners, in the second texture channel.
    public Vector2 VertexBottomLeftCustomData
    {
        get => _bottomLeftCustomData;
        set => Setter(ref _bottomLeftCustomData, value, WriteCustomData);
    }
    public Vector2 VertexTopLeftCustomData { get => _topLeftCustomData; set => Setter(ref _topLeftCustomData, value, WriteCustomData); }
    public Vector2 VertexTopRightCustomData { get => _topRightCustomData; set => Setter(ref _topRightCustomData, value, WriteCustomData); }
    public Vector2 VertexBottomRightCustomData
    {
        get => _bottomRightCustomData;
        set => Setter(ref _bottomRightCustomData, value, WriteCustomData);
    }

    /// <summary>The outline that belongs to this image. It is only kept here.</summary>
    public OutlineRenderer? OutlineEdge { get => _outlineRenderer; set => _outlineRenderer = value; }

    public Material? Material
    {
        get => meshRenderer.SharedMaterial;
        set
        {
            if (meshRenderer.SharedMaterial == value)
                return;
            meshRenderer.SharedMaterial = value;
            BuildMesh();
        }
    }

    public int SortingLayerID { get => meshRenderer.SortingLayerId; set => meshRenderer.SortingLayerId = value; }

    public int SortingOrder { get => meshRenderer.SortingOrder; set => meshRenderer.SortingOrder = value; }

    public int[] Triangles => _triangles;

    public bool HasOutlineData => _outlines.Length > 0;

    public bool HasXoffset => _tiledOffset.X is > 0 and < 1;

    public bool HasYoffset => _tiledOffset.Y is > 0 and < 1;

    public bool HasOffset => HasXoffset || HasYoffset;

    static void Rebuild(SpriteRendererUI it) => it.BuildMesh();

    static void Reshape(SpriteRendererUI it) => it.SetVertices(it._mesh);

    static void Mirror(SpriteRendererUI it)
    {
        // A sliced image's borders change sides, and with them the places of its colours.
        it.SetVertices(it._mesh);
        it.SetUVs(it._mesh);
        it.SetColors(it._mesh);
    }

    static void Recolor(SpriteRendererUI it) => it.SetColors(it._mesh);

    static void WriteCustomData(SpriteRendererUI it) => it.SetCustomData();
}
