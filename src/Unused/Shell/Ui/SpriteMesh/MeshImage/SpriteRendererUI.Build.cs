/*
 * Turns the sprite into a mesh and keeps that mesh in step with the component. BuildMesh empties
 * the mesh and fills it with vertices, texture coordinates, triangles and colours, each step
 * choosing its builder by DrawnType. Enabling, a changed rectangle and an applied animation all
 * lead there, while disabling empties the mesh and hides the renderer. Custom data is not part of
 * BuildMesh and has to be set after it, since it is sized by the finished vertices.
 */
using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.Graphics.SpriteMesh;

// When the mesh is built, and what all kinds of image have in common.
public sealed partial class SpriteRendererUI
{
    const string MainTexture = "_MainTex";

    /// <summary>Slicing needs borders; a sprite without any is drawn whole.</summary>
    Type DrawnType => _type == Type.Sliced && (_sprite.OrNull()?.Border ?? default) == Vector4.Zero ? Type.Simple : _type;

    /// <summary>Builds everything anew. Without a sprite nothing is left to see.</summary>
    public void BuildMesh()
    {
        if (!_mesh.IsPresent())
            _mesh = new Mesh { Name = Name };
        // Emptied first, so that indices of the former shape cannot point past a shorter list of
        // vertices, and so that a missing sprite leaves an empty mesh.
        _mesh.Clear();
        if (_sprite.IsPresent())
        {
            // The colours are those of the places that the vertices have.
            SetVertices(_mesh);
            SetUVs(_mesh);
            // Has to follow the vertices, because a filled image picks its indices by the mesh's
            // vertex count.
            SetTriangles(_mesh);
            SetColors(_mesh);
            ShowTexture(_sprite.Texture);
        }

        meshFilter.Mesh = _mesh;
    }

    public void SetVertices(Mesh? mesh)
    {
        if (!mesh.IsPresent() || !_sprite.IsPresent())
            return;
        // The same DrawnType steers all four steps; a new kind of image needs a case in each
        // switch, or its mesh stays incomplete.
        switch (DrawnType)
        {
            case Type.Simple:
                BuildSimpleVertex(mesh);
                break;
            case Type.Sliced:
                BuildSlicedVertex(mesh);
                break;
            case Type.Tiled:
                BuildTiledVertex(mesh);
                break;
            case Type.Filled:
                BuildFilledVertex(mesh);
                break;
        }
    }

    public void SetUVs(Mesh? mesh)
    {
        if (!mesh.IsPresent() || !_sprite.IsPresent())
            return;
        var texels = new Vector2(_sprite.Texture.Width, _sprite.Texture.Height);
        // The sprite's rectangle as shares of its texture: from (64, 0) to (128, 64) in a texture
        // of 256 by 128 gives (0.25, 0) to (0.5, 0.5).
        var (bottomLeft, topRight) = (_sprite.Rect.Min / texels, _sprite.Rect.Max / texels);
        // Takes the corners clockwise from the bottom left, with the inversion flags. The builders
        // get their corners from here and need not know the sprite's rectangle.
        var inversionUtility = new UVinversionUtility(
            bottomLeft, new Vector2(bottomLeft.X, topRight.Y), topRight, new Vector2(topRight.X, bottomLeft.Y), _invertX, _invertY);
        switch (DrawnType)
        {
            case Type.Simple:
                BuildSimpleUvs(mesh, inversionUtility);
                break;
            case Type.Sliced:
                BuildSlicedUvs(mesh, inversionUtility);
                break;
            case Type.Tiled:
                BuildTiledUvs(mesh, inversionUtility);
                break;
            case Type.Filled:
                BuildFilledUvs(mesh, inversionUtility);
                break;
        }
    }

    public void SetTriangles(Mesh? mesh)
    {
        if (!mesh.IsPresent() || !_sprite.IsPresent())
            return;
        switch (DrawnType)
        {
            case Type.Simple:
                BuildSimpleTriangles(mesh);
                break;
            case Type.Sliced:
                BuildSlicedTriangles(mesh);
                break;
            case Type.Tiled:
                BuildTiledTriangles(mesh);
                break;
            case Type.Filled:
                BuildFilledTriangles(mesh);
                break;
        }
    }

    public void SetColors(Mesh? mesh)
    {
        if (!mesh.IsPresent() || !_sprite.IsPresent())
            return;
        // Without a colour per corner, the bottom left one serves for the whole image.
        if (!_usePerVertexColor)
        {
            Paint(mesh, _bottomLeftColor);
            return;
        }

        switch (DrawnType)
        {
            case Type.Simple:
                BuildSimpleColors(mesh);
                break;
            case Type.Sliced:
                BuildSlicedColors(mesh);
                break;
            case Type.Tiled:
                BuildTiledColors(mesh);
                break;
            case Type.Filled:
                BuildFilledColors(mesh);
                break;
        }
    }

    /// <summary>Tiled and filled images have none.</summary>
    public void SetCustomData()
    {
        if (!_mesh.IsPresent() || DrawnType is not (Type.Simple or Type.Sliced))
            return;
        // One entry per vertex, zero except at the corners.
        var data = new Vector2[_mesh.VertexCount];
        // The sliced corners are those of a grid of 4 by 4 numbered upwards, column by column: 0
        // and 3 end the left column, 12 and 15 the right. A simple image gets corner values only
        // as a plain quad of 4 vertices without outline data.
        if (DrawnType == Type.Sliced)
            (data[0], data[3], data[15], data[12]) =
                (_bottomLeftCustomData, _topLeftCustomData, _topRightCustomData, _bottomRightCustomData);
        else if (!HasOutlineData && data.Length == 4)
            (data[0], data[1], data[2], data[3]) = (_bottomLeftCustomData, _topLeftCustomData, _topRightCustomData, _bottomRightCustomData);
        _mesh.Uv2 = data;
    }

    protected override void OnEnable()
    {
        // Read before the build, because the alpha is multiplied into the vertex colours.
        if (GetComponentInParent<CanvasGroup>() is { } group)
            _alpha = group.Alpha;
        BuildMesh();
        meshRenderer.Enabled = true;
    }

    protected override void OnDisable()
    {
        // Works on the fields and checks them, as neither a mesh nor a renderer need exist yet.
        _mesh.OrNull()?.Clear();
        if (_meshRenderer.IsPresent())
            _meshRenderer.Enabled = false;
    }

    protected override void OnDestroy() => Destroy(_mesh);

    protected override void OnRectChanged() => BuildMesh();

    /// <summary>Any field may have been written, and each kind of image is made of others.</summary>
    protected override void OnAnimationApplied()
    {
        BuildMesh();
        SetCustomData();
    }

    /// <summary>
    /// Without a group above, the alpha returns to 1.
    /// </summary>
    protected override void OnCanvasGroupChanged() => Alpha = GetComponentInParent<CanvasGroup>()?.Alpha ?? 1;

    /// <summary>Adds the renderer, in front of the mesh image above.</summary>
    MeshRenderer Reset()
    {
        // The search starts at the parent, since from here it would find this component itself.
        // Inactive images count too.
        var above = Transform.Parent?.SceneObject.GetComponentInParent<SpriteRendererUI>(includeInactive: true);
        return SceneObject.AddComponent<MeshRenderer>(added =>
        {
            if (SRUISettings.AutoIncreaseSortingOrder && above is not null)
                added.SortingOrder = above.SortingOrder + SRUISettings.SortingOrderIncrease;
            added.SortingLayerName = above?.meshRenderer.SortingLayerName ?? SortingLayer.NameOf(SRUISettings.DefaultSortingLayer);
        });
    }

    /// <summary>The texture is this renderer's own value, so that the material can be shared.</summary>
    void ShowTexture(Texture texture)
    {
        _propBlock ??= new MaterialPropertyBlock();
        // The present values are fetched first, because setting the block replaces all of them and
        // would drop any others.
        meshRenderer.GetPropertyBlock(_propBlock);
        _propBlock.SetTexture(MainTexture, texture);
        meshRenderer.SetPropertyBlock(_propBlock);
    }

    /// <summary>
    /// The colour's own alpha is scaled, not replaced: 0.8 under a group at 0.5 gives 0.4.
    /// </summary>
    Color SetAlpha(Color color) => color.WithAlpha(color.A * _alpha);

    void Paint(Mesh mesh, Color color)
    {
        var colors = new Color[mesh.VertexCount];
        Array.Fill(colors, SetAlpha(color));
        mesh.Colors = colors;
    }

    /// <summary>The corner colours mixed at a point, x from left to right and y from bottom to top.</summary>
    Color ColorInterpolation(float x, float y) =>
        ColorInterpolation(_bottomLeftColor, _topLeftColor, _topRightColor, _bottomRightColor, x, y);

    static Color ColorInterpolation(Color bl, Color tl, Color tr, Color br, float x, float y)
    {
        (x, y) = (Math.Clamp(x, 0, 1), Math.Clamp(y, 0, 1));
        // Mixes along the bottom and top edges by x, then between the two by y. At (0.5, 1) the
        // result is the even mix of the upper corners. Points outside take the colour of the
        // nearest edge.
        return Color.Lerp(Color.Lerp(bl, br, x), Color.Lerp(tl, tr, x), y);
    }
}
