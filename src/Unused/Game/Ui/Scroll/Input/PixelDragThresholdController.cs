namespace Zivazo;

/// <summary>While its screen is shown, a press has to move this far to become a drag.</summary>
public sealed class PixelDragThresholdController : Component
{
    /// <summary>In pixels.</summary>
    public int targetThreshold;

    int previousThreshold;

    protected override void OnEnable() => (previousThreshold, EventSystem.DragThreshold) = (EventSystem.DragThreshold, targetThreshold);

    protected override void OnDisable() => EventSystem.DragThreshold = previousThreshold;
}
