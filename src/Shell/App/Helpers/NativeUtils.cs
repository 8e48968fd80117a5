namespace Harbinet.App;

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
