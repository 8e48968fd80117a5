namespace Harbinet.Engine;

/// <summary>Holds the mesh that the <see cref="MeshRenderer"/> beside it draws.</summary>
public sealed class MeshFilter : Component
{
    Mesh? mesh;

    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            World.NeedsDrawing();
        }
    }
}

/// <summary>Draws the mesh of the <see cref="MeshFilter"/> on the same object; its texture is the material's "_MainTex".</summary>
public sealed class MeshRenderer : Renderer
{
    MeshFilter? filter;

    Mesh? Mesh => (filter.OrNull() ?? (filter = GetComponent<MeshFilter>()))?.Mesh.OrNull();

    public override Rect LocalBounds => Mesh?.Bounds ?? default;

    protected internal override void Draw(DrawContext context)
    {
        var texture = Block?.GetTexture("_MainTex") ?? SharedMaterial.OrNull()?.GetTexture("_MainTex");
        context.DrawMesh(Mesh!, texture.OrNull(), Color.White);
    }
}
