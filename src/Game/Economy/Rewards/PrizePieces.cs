namespace Harbinet.Economy;

/// <summary>Raises one of two events for the way the window lies: at once, and at every change.</summary>
public sealed class OrientationChangedEngineEvent : Component
{
    /// <summary>Waits until the layout has followed.</summary>
    public bool oneFrameAgo = true;

    public SceneEvent toPortrait = new();
    public SceneEvent toLandscape = new();

    protected override void OnEnable()
    {
        if (oneFrameAgo)
            OrientationManager.OrientationChangedOneFrameAgo += OnChanged;
        else
            OrientationManager.OrientationChanged += OnChanged;
        Tell();
    }

    protected override void OnDisable()
    {
        OrientationManager.OrientationChangedOneFrameAgo -= OnChanged;
        OrientationManager.OrientationChanged -= OnChanged;
    }

    void OnChanged(object? sender, OrientationChangedEventArgs change) => Tell();

    void Tell() => (Ui.Kit.ScreenShape.IsLandscape ? toLandscape : toPortrait).Invoke();
}
