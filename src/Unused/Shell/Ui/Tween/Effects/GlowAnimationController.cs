using System.Collections;

namespace Zivazo;

/// <summary>Lets the light of its image breathe, which needs a material such as <see cref="EffectMaterials.Glow"/>.</summary>
public sealed class GlowAnimationController : Component
{
    const float Wide = 1.5f;
    const float Narrow = 3.5f;
    const float BreathTime = 3;

    Material mat = null!;

    protected override void OnEnable() => StartRoutine(Glow());

    protected override void OnDisable()
    {
        StopAllRoutines();
        Tweens.Kill(this);
    }

    IEnumerator Glow()
    {
        mat = GetComponent<Image>()?.Material
            ?? throw new InvalidOperationException($"'{Name}' has no image with a material that could glow.");
        new Sequence().Append(Breathe(Wide)).Append(Breathe(Narrow)).SetLoops(-1, LoopType.Yoyo).SetTarget(this);

        // What lies below finds its place only when the screen has been laid out.
        yield return null;
        yield return null;
        foreach (var place in GetComponentsInChildren<DualTransform>())
            place.ApplyCurrentOrientation();
    }

    Tween Breathe(float power) =>
        Tweens.To(() => mat.GetFloat(EffectMaterials.Power), value => mat.SetFloat(EffectMaterials.Power, value), power, BreathTime);
}
