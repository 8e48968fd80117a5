using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// How something is drawn, shared by many renderers: a way of mixing colours, or a shader with the values that it reads.
/// </summary>
public sealed class Material : EngineObject
{
    static readonly Dictionary<string, Material> Known = [];
    static readonly MaterialPropertyBlock Global = new();

    readonly MaterialPropertyBlock properties = new();

    /// <summary>Pictures and meshes as they are.</summary>
    public static readonly Material Default = Register(new Material("Default"));

    /// <summary>Without colours, for what can't be used.</summary>
    public static readonly Material Grey = Register(new Material("Grey")
    {
        Filter = SKColorFilter.CreateColorMatrix(
        [
            0.299f, 0.587f, 0.114f, 0, 0,
            0.299f, 0.587f, 0.114f, 0, 0,
            0.299f, 0.587f, 0.114f, 0, 0,
            0, 0, 0, 1, 0,
        ]),
    });

    /// <summary>Brighter, for the control under the pointer.</summary>
    internal static readonly Material Lit = new("Lit")
    {
        Filter = SKColorFilter.CreateColorMatrix(
        [
            1, 0, 0, 0, 0.09f,
            0, 0.96f, 0, 0, 0.11f,
            0, 0, 0.9f, 0, 0.13f,
            0, 0, 0, 1, 0,
        ]),
    };

    /// <summary>Adds light to what lies below.</summary>
    public static readonly Material Glow = Register(new Material("Glow") { Blend = SKBlendMode.Plus });

    /// <summary>Multiplies a picture by four corner colours and moves its corners.</summary>
    public static readonly Material Corners = Register(MakeCorners());

    public Material(string name) => Name = name;

    /// <summary>A copy that can be changed alone.</summary>
    public Material(Material source) : this(source.Name)
    {
        (Blend, Filter, Effect) = (source.Blend, source.Filter, source.Effect);
        properties.Take(source.properties);
    }

    /// <summary>
    /// Draws with code in Skia's shading language. Its main function gets a place from (0, 0) in the lower left corner to
    /// (1, 1); "picture" is the picture there, and every other uniform or child is the property of that name.
    /// </summary>
    public static Material FromShader(string name, string code)
    {
        var effect = SKRuntimeEffect.CreateShader(code, out var errors)
            ?? throw new ArgumentException($"The shader of '{name}' is wrong: {errors}", nameof(code));
        return new Material(name) { Effect = effect };
    }

    /// <summary>A registered material by name; null when there is none.</summary>
    public static Material? Find(string name) => Known.GetValueOrDefault(name).OrNull();

    public static Material Register(Material material) => Known[material.Name] = material;

    /// <summary>A texture for every shader that names it and finds none of its own.</summary>
    public static void SetGlobalTexture(string name, Texture? value) => Global.SetTexture(name, value);

    internal SKBlendMode Blend { get; init; } = SKBlendMode.SrcOver;

    internal SKColorFilter? Filter { get; init; }

    internal SKRuntimeEffect? Effect { get; init; }

    public bool HasProperty(string name) =>
        properties.Holds(name) || Effect?.Uniforms.Contains(name) == true || Effect?.Children.Contains(name) == true;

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

    /// <summary>How often a texture repeats across the picture.</summary>
    public void SetTextureScale(string name, Vector2 value) => properties.SetVector(ScaleOf(name), new Vector4(value, 0, 0));

    public Vector2 GetTextureScale(string name)
    {
        if (!properties.Holds(ScaleOf(name)))
            return Vector2.One;
        var scale = properties.GetVector(ScaleOf(name));
        return new Vector2(scale.X, scale.Y);
    }

    /// <summary>The renderer's own value goes first, then the material's, then the one for all.</summary>
    internal object? Value(string name, MaterialPropertyBlock? block) =>
        block?.Values.GetValueOrDefault(name) ?? properties.Values.GetValueOrDefault(name) ?? Global.Values.GetValueOrDefault(name);

    static string ScaleOf(string texture) => texture + ".scale";

    static Material MakeCorners()
    {
        var corners = FromShader("Corners", """
            uniform shader picture;
            uniform float4 _BottomLeftColor;
            uniform float4 _TopLeftColor;
            uniform float4 _TopRightColor;
            uniform float4 _BottomRightColor;
            uniform float4 _MeshSize;

            half4 main(float2 at) {
                float2 share = clamp(at + _MeshSize.zw, 0, 1);
                float4 below = mix(_BottomLeftColor, _BottomRightColor, share.x);
                float4 above = mix(_TopLeftColor, _TopRightColor, share.x);
                float4 color = mix(below, above, share.y);
                return picture.eval(at) * half4(color.rgb * color.a, color.a);
            }
            """);
        foreach (var corner in new[] { "_BottomLeftColor", "_TopLeftColor", "_TopRightColor", "_BottomRightColor" })
            corners.SetColor(corner, Color.White);
        corners.SetVector("_MeshSize", new Vector4(1, 1, 0, 0));
        corners.SetVector("_VertexOffsetL", Vector4.Zero);
        corners.SetVector("_VertexOffsetR", Vector4.Zero);
        return corners;
    }
}
