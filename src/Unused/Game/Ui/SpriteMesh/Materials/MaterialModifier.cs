namespace Harbinet.Graphics.MaterialSetters;

/// <summary>Writes one shader property into a list of materials, for events and animations to call.</summary>
public abstract class MaterialModifier<T> : Component
{
    public Material[] materials = [];
    public string variableName = "";

    public abstract void SetData(T value);
}

public sealed class MaterialColorModifier : MaterialModifier<Color>
{
    public override void SetData(Color value)
    {
        foreach (var material in materials)
            material.SetColor(variableName, value);
    }
}

public sealed class MaterialFloatModifier : MaterialModifier<float>
{
    public override void SetData(float value)
    {
        foreach (var material in materials)
            material.SetFloat(variableName, value);
    }
}

public sealed class MaterialVectorModifier : MaterialModifier<Vector4>
{
    public override void SetData(Vector4 value)
    {
        foreach (var material in materials)
            material.SetVector(variableName, value);
    }

    public void SetValue(Vector2 value) => SetData(new Vector4(value, 0, 0));

    public void SetValue(Vector3 value) => SetData(new Vector4(value, 0));
}

public sealed class MaterialTextureModifier : MaterialModifier<Texture?>
{
    Texture? cutOut;

    public override void SetData(Texture? value)
    {
        foreach (var material in materials)
            material.SetTexture(variableName, value);
    }

    public void SetValue(RenderTexture value) => SetData(value);

    /// <summary>Gives the materials the sprite's part of its texture. The one made at the former call goes.</summary>
    public void SetValue(Sprite sprite)
    {
        var part = sprite.Rect;
        var texture = Texture.Blank((int)part.Width, (int)part.Height);
        texture.SetPixels(sprite.Texture.GetPixels((int)part.X, (int)part.Y, texture.Width, texture.Height));
        texture.Apply();
        SetData(texture);
        DestroyImmediate(cutOut);
        cutOut = texture;
    }
}
