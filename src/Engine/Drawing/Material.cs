using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>How something is drawn: a way of mixing colours and the values that it reads, shared by many renderers.</summary>
public sealed class Material : EngineObject
{
    readonly MaterialPropertyBlock properties = new();

    public Material(string name) => Name = name;

    /// <summary>A copy that can be changed alone.</summary>
    public Material(Material source) : this(source.Name) => properties.Take(source.properties);

    /// <summary>A shared material by name; null when there is none.</summary>
    public static Material? Find(string name) => throw new NotImplementedException(name);

    /// <summary>How colours mix with those below.</summary>
    internal SKBlendMode Blend { get; init; } = SKBlendMode.SrcOver;

    public bool HasProperty(string name) => properties.Holds(name);

    public float GetFloat(string name) => properties.GetFloat(name);
    public void SetFloat(string name, float value) => properties.SetFloat(name, value);
    public float[] GetFloatArray(string name) => properties.GetFloatArray(name);
    public void SetFloatArray(string name, float[] value) => properties.SetFloatArray(name, value);
    public Color GetColor(string name) => properties.GetColor(name);
    public void SetColor(string name, Color value) => properties.SetColor(name, value);
    public Vector4 GetVector(string name) => properties.GetVector(name);
    public void SetVector(string name, Vector4 value) => properties.SetVector(name, value);
    public Texture? GetTexture(string name) => properties.GetTexture(name);
    public void SetTexture(string name, Texture? value) => properties.SetTexture(name, value);
}
