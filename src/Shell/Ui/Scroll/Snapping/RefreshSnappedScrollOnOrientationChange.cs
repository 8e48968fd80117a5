using com.Harbinet.Layout;

namespace Zivazo;

/// <summary>Measures the <see cref="SnappedScroll"/> on its object anew when the screen is turned.</summary>
public sealed class RefreshSnappedScrollOnOrientationChange : OrientationFollower
{
    protected override bool AppliesOnEnable => false;

    protected override void Apply(DisplayOrientation orientation) => GetComponent<SnappedScroll>()?.RefreshItems();
}
