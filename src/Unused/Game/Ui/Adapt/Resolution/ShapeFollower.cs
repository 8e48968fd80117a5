namespace Zivazo;

/// <summary>
/// Applies the shape of the screen, which changes with a turn and, in a window, also when the player pulls at its edges.
/// </summary>
public abstract class ShapeFollower : OrientationFollower
{
    protected override void OnEnable()
    {
        Screen.Resized += OnResized;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Screen.Resized -= OnResized;
    }

    /// <summary>A turn is told by the orientation.</summary>
    void OnResized()
    {
        var current = OrientationManager.CurrentOrientation;
        if (Screen.Width > Screen.Height == (current == DisplayOrientation.LandscapeLeft))
            Apply(current);
    }
}
