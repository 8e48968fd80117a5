namespace Harbinet.FoundationEngine;

/// <summary>Takes one shape upright and another one across, and neither before the screen was measured.</summary>
public abstract class OrientationBehaviour : OrientationFollower
{
    protected override bool AppliesOnEnable => OrientationManager.CurrentOrientation != DisplayOrientation.Unknown;

    protected abstract void ApplyOrientation(bool landscape);

    protected sealed override void Apply(DisplayOrientation orientation) =>
        ApplyOrientation(orientation == DisplayOrientation.LandscapeLeft);
}
