namespace Harbinet.Ui;

/// <summary>Keeps units the same size whichever way the window lies: 1080 x 1920 of them fit upright, 1920 x 1080 across.</summary>
public sealed class ScreenShape : Component
{
    static readonly Vector2 Upright = new(1080, 1920);

    public static bool IsLandscape => Screen.Width > Screen.Height;

    /// <summary>
    /// How many units a window that lies across has beyond the 1080 of the wide layouts: up to 840, when it is nearly square.
    /// </summary>
    public static float SpareHeight => IsLandscape ? MathF.Max(0, Upright.Y * Screen.Height / Screen.Width - Upright.X) : 0;

    /// <summary>How many units an upright window has beyond the 1920 of the upright layouts: 600 at 9:21.</summary>
    public static float SpareHeightUpright => MathF.Max(0, Upright.X * Screen.Height / Screen.Width - Upright.Y);

    /// <summary>How many units an upright window has beyond the 1080 of the upright layouts: up to 840, when it is nearly square.</summary>
    public static float SpareWidthUpright => IsLandscape ? 0 : MathF.Max(0, Upright.Y * Screen.Width / Screen.Height - Upright.X);

    /// <summary>It lies across, or is wide enough for the top bar to hold all three counters beside a long title.</summary>
    public static bool HasRoomyBar => IsLandscape || SpareWidthUpright >= 340;

    /// <summary>It lies across, but is high enough for things to stand above each other.</summary>
    public static bool IsBarelyWide => SpareHeight > 500;

    protected override void OnEnable()
    {
        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnDisable() => Screen.Resized -= Fit;

    void Fit() => GetComponent<CanvasScaler>()!.ReferenceResolution = IsLandscape ? new Vector2(Upright.Y, Upright.X) : Upright;
}
