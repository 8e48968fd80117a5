namespace Zivazo;

/// <summary>Materials with a value for an effect to move. Each image takes its own.</summary>
public static class EffectMaterials
{
    /// <summary>How fast a glow falls off; 1 is the picture as it is.</summary>
    public const string Power = "_Pow";

    /// <summary>How many widths a picture has run.</summary>
    public const string Shift = "_Float";

    static readonly Material glow = Material.FromShader("Breathing glow", """
        uniform shader picture;
        uniform float _Pow;

        half4 main(float2 at) {
            half4 color = picture.eval(at);
            return color * half(pow(color.a, _Pow - 1));
        }
        """);

    static readonly Material panorama = Material.FromShader("Panorama", """
        uniform shader picture;
        uniform float _Float;

        half4 main(float2 at) {
            return picture.eval(float2(1 - abs(mod(at.x + _Float, 2) - 1), at.y));
        }
        """);

    /// <summary>For a soft light, which draws together as its <see cref="Power"/> grows.</summary>
    public static Material Glow()
    {
        var own = new Material(glow);
        own.SetFloat(Power, 1);
        return own;
    }

    /// <summary>For a landscape that passes by without end. Every other one is mirrored, so that they join.</summary>
    public static Material Panorama() => new(panorama);
}
