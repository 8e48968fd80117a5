using Harbinet.Engine;

namespace Harbinet.FoundationEngine;

/// <summary>A component that takes one shape upright and another one across: when it is enabled, and whenever the screen turns.</summary>
public abstract class OrientationBehaviour : Component
{
    /// <summary>Whether the portrait shape is taken even before the screen was measured.</summary>
    protected virtual bool AppliesUnknownOrientation => false;

    protected override void OnEnable()
    {
        var current = OrientationManager.CurrentOrientation;
        if (AppliesUnknownOrientation || current is DisplayOrientation.Portrait or DisplayOrientation.LandscapeLeft)
            OnOrientationChanged(null, new OrientationChangedEventArgs { newOrientation = current });
        OrientationManager.OrientationChanged += OnOrientationChanged;
    }

    protected override void OnDisable() => OrientationManager.OrientationChanged -= OnOrientationChanged;

    protected abstract void ApplyOrientation(bool landscape);

    void OnOrientationChanged(object? sender, OrientationChangedEventArgs e) =>
        ApplyOrientation(e.newOrientation == DisplayOrientation.LandscapeLeft);
}
