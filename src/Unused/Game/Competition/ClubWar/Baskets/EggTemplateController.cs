using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.ClubWars;

/// <summary>An egg that flies from one basket to another.</summary>
public sealed class EggTemplateController : Component
{
    public SpriteRendererUIAdapter eggImg = null!;
    public ParticleSystem? particles;

    CanvasGroup? _cg;

    public SpriteRendererUIAdapter EggImage => eggImg;

    public CanvasGroup Group => _cg ??= SceneObject.GetOrAdd<CanvasGroup>();

    /// <summary>Looks like the egg in a basket, and lies exactly over it.</summary>
    public void Initialize(SpriteRendererUIAdapter start)
    {
        (Transform.Position, Transform.LocalRotation) = (start.Transform.Position, start.Transform.LocalRotation);
        (eggImg.sprite, eggImg.preserveAspect) = (start.sprite, start.preserveAspect);
        SetToLayer(start.sortingOrder);
    }

    public void SetToLayer(int order) => eggImg.sortingOrder = order;

    public void DestroyParticle()
    {
        if (particles.IsPresent())
            Destroy(particles!.SceneObject);
    }
}
