namespace Harbinet.App;

/// <summary>Switches its object off on every platform but these.</summary>
public sealed class ObjectActiveOnPlatform : Component
{
    public List<DevicePlatform> platforms = [];

    protected override void OnEnable()
    {
        if (platforms.Contains(Application.Platform))
            return;
        Log.Info($"Disable {Name} on {Application.Platform}");
        SceneObject.SetActive(false);
    }
}

/// <summary>Stretches its rectangle over the whole screen, although the main camera draws only into the safe area.</summary>
public sealed class CounterSafeAreaBalance : Component
{
    protected override void OnEnable()
    {
        OrientationManager.OrientationChangedOneFrameAgo += Balance;
        Balance(null, null);
    }

    protected override void OnDisable() => OrientationManager.OrientationChangedOneFrameAgo -= Balance;

    void Balance(object? sender, OrientationChangedEventArgs? change)
    {
        var view = CameraMain.Instance?.Camera?.Rect ?? new Rect(0, 0, 1, 1);
        // Measured without the former balance, which would add up with each turn of the screen.
        RectTransform.OffsetMin = RectTransform.OffsetMax = Vector2.Zero;
        var size = RectTransform.Size;
        RectTransform.OffsetMin = -size * new Vector2(view.XMin, view.YMin);
        RectTransform.OffsetMax = size * new Vector2(1 - view.XMax, 1 - view.YMax);
    }
}
