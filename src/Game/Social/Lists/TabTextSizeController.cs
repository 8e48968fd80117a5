using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Social;

/// <summary>Lets the title of the open tab grow.</summary>
public sealed class TabTextSizeController : Component
{
    public TabChangedEvent tabChangedEvent = null!;
    public float smallSize = 1, bigSize = 1.1f;
    public float duration = 0.2f;
    public int tabIndex;

    protected override void OnStart() => Transform.LocalScale = new Vector3(SizeFor(tabChangedEvent.Current), SizeFor(tabChangedEvent.Current), 1);

    protected override void OnEnable() => tabChangedEvent.Subscribe(OnTabChanged);

    protected override void OnDisable() => tabChangedEvent.UnSubscribe(OnTabChanged);

    void OnTabChanged(TabController.Tab tab) => Transform.TweenScale(SizeFor(tab), duration);

    float SizeFor(TabController.Tab tab) => tab.Container is not null && tab.TabIndex == tabIndex ? bigSize : smallSize;
}
