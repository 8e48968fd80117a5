namespace Harbinet.Restaurant;

/// <summary>A hand on the shelves stops the scrolling to the newest box.</summary>
public sealed class MarketScrollRect : Component, IBeginDragHandler
{
    public void OnBeginDrag(PointerEvent e) => Tweens.Kill(GetComponent<ScrollRect>()!);
}
