using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.Ads;

public sealed class VideoRewardSpriteRendererSwitcher : VideoRewardSwitcher
{
    protected override void Show(Sprite sign)
    {
        var adapter = GetComponent<SpriteRendererUIAdapter>()!;
        (adapter.preserveAspect, adapter.sprite) = (SpriteRendererUIAdapter.PreserveAspect.On, sign);
    }
}
