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

/// <summary>Between real pixels and the units in which banners are measured.</summary>
public static class NativeUtils
{
    public const float DefaultDpi = 160;

    public static float Dpi => Screen.Dpi > 0 ? Screen.Dpi : DefaultDpi;

    public static float DpiScale => Dpi / DefaultDpi;

    public static int SmartBannerHeight => DpiScale * 720 >= Screen.Width ? 50 : 90;

    /// <summary>The standard banner, or the wide one.</summary>
    public static Vector2 SmartBannerSize => SmartBannerHeight == 50 ? new(320, 50) : new(728, 90);

    public static float SmartBannerHeightInPixels => ConvertFromNativeToPixels(SmartBannerHeight);

    public static float ConvertFromNativeToPixels(float value) => DpiScale * value;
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
