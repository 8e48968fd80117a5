namespace Zivazo;

/// <summary>Measures a list that nobody else fills.</summary>
public sealed class ScrollTester : Component
{
    public SnappedScrollRect? snappedScrollRect;

    protected override void OnStart() => snappedScrollRect.OrNull()?.Refresh(toFirst: false, instant: false);
}
