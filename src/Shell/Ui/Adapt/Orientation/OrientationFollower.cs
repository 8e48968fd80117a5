namespace Harbinet.FoundationEngine;

/// <summary>Applies the way the screen stands when it is enabled and whenever the screen turns.</summary>
public abstract class OrientationFollower : Component
{
    /// <summary>Waits a frame after a turn, until those that rearrange themselves at once have done so.</summary>
    protected virtual bool AppliesLate => false;

    protected virtual bool AppliesOnEnable => true;

    /// <param name="orientation">Unknown before the screen was first measured.</param>
    protected abstract void Apply(DisplayOrientation orientation);

    protected override void OnEnable()
    {
        if (AppliesLate)
            OrientationManager.OrientationChangedOneFrameAgo += OnOrientationChanged;
        else
            OrientationManager.OrientationChanged += OnOrientationChanged;
        if (AppliesOnEnable)
            Apply(OrientationManager.CurrentOrientation);
    }

    protected override void OnDisable()
    {
        OrientationManager.OrientationChangedOneFrameAgo -= OnOrientationChanged;
        OrientationManager.OrientationChanged -= OnOrientationChanged;
    }

    protected static bool IsPortrait(DisplayOrientation orientation) =>
        orientation is DisplayOrientation.Portrait or DisplayOrientation.PortraitUpsideDown;

    void OnOrientationChanged(object? sender, OrientationChangedEventArgs e) => Apply(e.newOrientation);
}
