using Harbinet.Analytics.Events;
using Harbinet.Foundation;

namespace Harbinet.Analytics;

/// <summary>Remarks along a path that sometimes goes wrong, reported for a share of the players only.</summary>
public static class AnaLog
{
    public static bool IsActive(string id) =>
        ServiceLocator.Features.Config.analyticsLoggerConfig.ActivatedLogs.TryGetValue(id, out var threshold)
        && ServiceLocator.Features.UserId is { Length: > 0 } userId
        && userId.StableHash() % 100 < threshold;

    public static void Log(string type, string message) => Log(type, type, message);

    public static void Log(string id, string type, string message)
    {
        if (IsActive(id))
            SendLog(type, message);
    }

    public static void LogFormat(string type, string format, object?[] args) => LogFormat(type, type, format, args);

    public static void LogFormat(string id, string type, string format, params object?[] args)
    {
        if (IsActive(id))
            SendLog(type, string.Format(format, args));
    }

    public static void SendLog(string type, string message)
    {
        Engine.Log.Info($"[AnalyticsLogger] [{type}] {message}");
        ServiceLocator.Analytics.SendEvent(LogIssue.GetWith(message, type));
    }
}
