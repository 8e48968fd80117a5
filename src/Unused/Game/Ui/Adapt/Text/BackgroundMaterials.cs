namespace Zivazo;

/// <summary>Gives the sprite on its object a material.</summary>
public sealed class AssignMaterialInstance : Component
{
    public Material? material;

    protected override void OnWakeUp()
    {
        if (GetComponent<SpriteRenderer>() is { } renderer)
            renderer.SharedMaterial = material;
    }
}

/// <summary>Marks what content packs give their materials to.</summary>
public sealed class ApplyMaterialToBundleElement : Component;

/// <summary>Tells a pattern how high its object stands, so that it stays in place while the object moves.</summary>
public sealed class PatternOffsetAsjustment : Component
{
    public Material? material;

    protected override void OnUpdate()
    {
        var height = Transform.Position.Y;
        if (material.IsPresent() && material.GetFloat("_ExternalOffset") != height)
            material.SetFloat("_ExternalOffset", height);
    }
}

/// <summary>Gives a background material its picture and a pattern that keeps its proportions on every screen.</summary>
public sealed class BackgroundMaterialInitializer : Component
{
    const string PatternTextureId = "_Pattern";
    const string MainTextureId = "_MainTex";

    /// <summary>The screen for which the tiling is given.</summary>
    const float DesignAspect = 0.5625f;

    public Material? material;

    /// <summary>How often the pattern repeats across and up.</summary>
    public Vector2 defaultTiling = Vector2.One;
    public Texture? defaultBackground;
    public Texture? defaultPattern;

    protected override void OnEnable()
    {
        if (!material.IsPresent())
            return;
        var aspect = (float)Screen.Width / Screen.Height;
        material.SetTextureScale(PatternTextureId, defaultTiling with { Y = defaultTiling.Y * DesignAspect / aspect });
        material.SetTexture(MainTextureId, defaultBackground);
        material.SetTexture(PatternTextureId, defaultPattern);
    }
}
