namespace Harbinet.App;

// What the checks have come to since the start, and the settings that may change while the game runs. Times are seconds.
public sealed partial class NetworkOnlineChecker
{
    int checks;
    float runtime;
    float uptime;
    long dataDownloaded;
    DateTime lastCheck;

    public static int NumberOfChecks => Instance?.checks ?? 0;

    public static float Runtime => Instance?.runtime ?? 0;

    public static float Uptime => Instance?.uptime ?? 0;

    public static float Downtime => Runtime - Uptime;

    public static float ChecksPerMinute => NumberOfChecks / MathF.Max(1, Runtime / 60);

    public static long DataDownloaded => Instance?.dataDownloaded ?? 0;

    public static DateTime LastCheck => Instance?.lastCheck ?? default;

    public static bool IsEndlessMode { get => Instance?.endlessMode ?? true; set => Instance?.endlessMode = value; }

    /// <summary>Stays below <see cref="CheckIntervalMax"/>.</summary>
    public static int CheckIntervalMin
    {
        get => Instance?.intervalMin ?? 3;
        set => Instance?.intervalMin = Math.Min(Math.Clamp(value, 3, 120), CheckIntervalMax - 1);
    }

    public static int CheckIntervalMax
    {
        get => Instance?.intervalMax ?? 10;
        set => Instance?.intervalMax = Math.Max(Math.Clamp(value, 4, 120), CheckIntervalMin + 1);
    }

    /// <summary>Stays below <see cref="CheckIntervalMin"/>.</summary>
    public static int CheckTimeout
    {
        get => Instance?.timeout ?? 2;
        set => Instance?.timeout = Math.Min(Math.Clamp(value, 1, 20), CheckIntervalMin - 1);
    }
}
