namespace Zivazo;

/// <summary>Corners of a picture for some orientations.</summary>
[Serializable]
public struct OrientationUV
{
    public List<DisplayOrientation> orientations;
    public Vector2 bottomLeft;
    public Vector2 bottomRight;
    public Vector2 topLeft;
    public Vector2 topRight;
}

/// <summary>Tells a material where its sprite lies in the texture.</summary>
public sealed class OrientationCustomUV : OrientationFollower
{
    public Material? material;

    /// <summary>Kept with the scene; the sprite alone decides.</summary>
    public List<OrientationUV> orientationUV = [];

    public Sprite? spriteToUse;

    protected override bool AppliesLate => true;

    protected override void Apply(DisplayOrientation orientation)
    {
        if (!material.IsPresent() || !spriteToUse.IsPresent())
            return;
        var texture = new Vector2(spriteToUse.Texture.Width, spriteToUse.Texture.Height);
        var (from, to) = (spriteToUse.Rect.Min / texture, spriteToUse.Rect.Max / texture);
        material.SetVector("_LeftCouple", new Vector4(from.X, from.Y, from.X, to.Y));
        material.SetVector("_RightCouple", new Vector4(to.X, to.Y, to.X, from.Y));
    }
}
