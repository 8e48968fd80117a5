using com.Harbinet.Layout;
using Harbinet.Engine;
using Harbinet.FoundationEngine;

namespace Zivazo;

/// <summary>Measures the <see cref="SnappedScroll"/> on its object anew when the screen is turned.</summary>
public sealed class RefreshSnappedScrollOnOrientationChange : Component
{
    protected override void OnEnable() => OrientationManager.OrientationChanged += OnOrientationChanged;

    protected override void OnDisable() => OrientationManager.OrientationChanged -= OnOrientationChanged;

    void OnOrientationChanged(object? sender, OrientationChangedEventArgs e) => GetComponent<SnappedScroll>()?.RefreshItems();
}
