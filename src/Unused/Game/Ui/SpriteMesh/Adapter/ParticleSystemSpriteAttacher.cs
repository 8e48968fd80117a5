namespace Harbinet.Scripts.SpriteRendererUI;

/// <summary>Lets the particle system on its object send from all over an adapter's picture.</summary>
public sealed class ParticleSystemSpriteAttacher : Component
{
    public SpriteRendererUIAdapter? target;
    ParticleSystem? _partileSystem;

    protected override void OnEnable()
    {
        _partileSystem = _partileSystem.OrNull() ?? GetComponent<ParticleSystem>();
        if (target.IsPresent() && _partileSystem is not null)
            _partileSystem.ShapeRenderer = target.spriteRenderer;
    }
}
