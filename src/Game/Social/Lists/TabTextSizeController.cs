namespace Harbinet.Social;

/// <summary>Lets the title of the open tab grow.</summary>
public sealed class TabTextSizeController : Component
{
    public TabChangedEvent tabChangedEvent = null!;
    public float smallSize = 1, bigSize = 1.08f;
    public float duration = 0.2f;
    public int tabIndex;

    protected override void OnEnable()
    {
        var size = SizeFor(tabChangedEvent.Current);
        Transform.LocalScale = new Vector3(size, size, 1);
        ListenWhileEnabled(tabChangedEvent, OnTabChanged);
    }

    void OnTabChanged(TabController.Tab tab) => Transform.TweenScale(SizeFor(tab), duration);

    float SizeFor(TabController.Tab tab) => tab.Container is not null && tab.TabIndex == tabIndex ? bigSize : smallSize;
}
