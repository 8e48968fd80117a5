/*
 * Keeps a mesh, material and texture supplied from outside, requests a redraw whenever one is set,
 * and passes the mesh on when drawn.
 */
namespace Harbinet.Engine;

/// <summary>Draws a mesh that other code builds, in the canvas's order.</summary>
public sealed class CanvasRenderer : Graphic
{
    Mesh? mesh;
    Texture? texture;

    public CanvasRenderer() => RaycastTarget = false;

    public void SetMesh(Mesh? value)
    {
        mesh = value;
        World.NeedsDrawing();
    }

    public void SetMaterial(Material? material, Texture? mainTexture)
    {
        Material = material;
        texture = mainTexture;
        World.NeedsDrawing();
    }

    /// <summary>
    /// Drops the mesh alone; material and texture stay for the next one.
    /// </summary>
    public void Clear() => SetMesh(null);

    public override void Draw(DrawContext context)
    {
        if (mesh.IsPresent())
            context.DrawMesh(mesh, texture.OrNull(), Color);
    }
}
