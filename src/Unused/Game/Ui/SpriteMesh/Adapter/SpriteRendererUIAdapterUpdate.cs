using Harbinet.Scripts.SpriteRendererUI;

/// <summary>Shows its own sprite in every frame, whatever else has written into the renderer.</summary>
public sealed class SpriteRendererUIAdapterUpdate : SpriteRendererUIAdapter
{
    protected override void OnUpdate()
    {
        if (spriteRenderer is { } renderer)
            renderer.Sprite = _sprite;
    }
}
