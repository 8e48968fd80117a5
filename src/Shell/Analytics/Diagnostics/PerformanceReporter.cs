using System.Globalization;
using Harbinet.Analytics.Events;

namespace Harbinet.Analytics;

/// <summary>Reports the time to the first home screen and the scenes' frame rates, in one run of a day for each version.</summary>
public sealed class PerformanceReporter : Component
{
    const string lastReportDateKey = "performanceReportingLastDate", lastReportVersionKey = "performanceReportingLastVersion";
    const string DateFormat = "yy-MM-dd";
    const double LongestLoadingSeconds = 45;

    readonly List<string> scenesReported = [];
    bool loadingTimeReport = true;

    /// <summary>None in a run that reports nothing.</summary>
    public static PerformanceReporter? Instance { get => field.OrNull(); private set; }

    static DateTime LocalNow => Time.UtcNow.ToLocalTime();

    public static bool TooSoonForReport() =>
        Preferences.GetString(lastReportVersionKey) == Application.Version
        && DateTime.TryParseExact(
            Preferences.GetString(lastReportDateKey), DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var last)
        && (LocalNow - last).TotalDays <= 1;

    public void SendLoadingTimeReport()
    {
        if (Time.RealtimeSinceStartup > LongestLoadingSeconds || SceneVisited.sceneVisited is not null || !loadingTimeReport)
            return;
        Preferences.SetString(lastReportDateKey, LocalNow.ToString(DateFormat, CultureInfo.InvariantCulture));
        Preferences.SetString(lastReportVersionKey, Application.Version);
        loadingTimeReport = false;
        ServiceLocator.Analytics.SendEvent(LogBenchmark.GetWith("time_to_load", Math.Floor(Time.RealtimeSinceStartup * 1000), "Home"));
    }

    public void Report(string scene, long fps)
    {
        if (scenesReported.Contains(scene))
            return;
        scenesReported.Add(scene);
        ServiceLocator.Analytics.SendEvent(LogBenchmark.GetWith("frame_rate", fps, scene));
    }

    protected override void OnStart()
    {
        if (TooSoonForReport() || Instance is not null)
            Destroy(SceneObject);
        else
            Instance = this;
    }

    protected override void OnFocus(bool focused) => loadingTimeReport &= focused;
}
