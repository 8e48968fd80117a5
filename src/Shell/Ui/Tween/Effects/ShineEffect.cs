namespace Zivazo;

/// <summary>A band of light that crosses the picture on its object as the effect factor goes from 0 to 1.</summary>
public sealed class ShineEffect : Component
{
    const string Factor = "_EffectFactor";

    static Material? shine;

    static Material Shine => shine ??= Material.FromShader("Shine", """
        uniform shader picture;
        uniform float _EffectFactor;

        half4 main(float2 at) {
            half4 color = picture.eval(at);
            float band = 1 - abs(at.x + (at.y - 0.5) * 0.35 - mix(-0.4, 1.4, _EffectFactor)) / 0.18;
            return color + half4(half3(smoothstep(0, 1, band) * 0.55 * color.a), 0);
        }
        """);

    float effectFactor;
    Material? own;

    public float EffectFactor
    {
        get => effectFactor;
        set
        {
            effectFactor = value;
            own?.SetFloat(Factor, value);
            World.NeedsDrawing();
        }
    }

    protected override void OnEnable()
    {
        if (GetComponent<Graphic>() is not { } graphic)
            return;
        own = new Material(Shine);
        own.SetFloat(Factor, effectFactor);
        graphic.Material = own;
    }

    protected override void OnDisable()
    {
        if (GetComponent<Graphic>() is { } graphic && graphic.Material == own)
            graphic.Material = null;
        own = null;
    }
}

public static class ShineEffectExtensions
{
    /// <summary>A single light, after which the picture is as cheap to paint as before.</summary>
    public static void ShineOnce(this Graphic graphic, double delay = 0, float duration = 0.9f)
    {
        var shine = graphic.SceneObject.GetOrAdd<ShineEffect>();
        shine.Enabled = true;
        shine.DOEffectFactor(duration).SetDelay(delay).OnComplete(() => shine.Enabled = false);
    }

    public static void StopShining(this Graphic graphic)
    {
        if (graphic.GetComponent<ShineEffect>() is not { } shine)
            return;
        Tweens.Kill(shine);
        shine.Enabled = false;
    }

    /// <summary>Lets the light cross once, or over and over. There is one light: a new call ends the last one's.</summary>
    public static Tween DOEffectFactor(this ShineEffect effect, float duration, AnimationCurve? curve = null, bool repeat = false)
    {
        Tweens.Kill(effect);
        effect.EffectFactor = 0;
        return Tweens.To(() => effect.EffectFactor, value => effect.EffectFactor = value, 1, duration)
            .SetLoops(repeat ? -1 : 1).SetTarget(effect).SetEase(Ease.Linear).SetEase(curve);
    }
}
