using Harbinet.Analytics.Events;
using Zivazo;

namespace Harbinet.Analytics;

/// <summary>Remarks along a path that sometimes goes wrong, reported for a share of the players only.</summary>
public static class AnaLog
{
    public static bool IsActive(string id) =>
        ServiceLocator.MainConfig?.analyticsLoggerConfig is { } config
        && config.ActivatedLogs.TryGetValue(id, out var threshold)
        && ServiceLocator.RuzuraDeze is { UserId: { Length: > 0 } userId }
        && Hash(userId) % 100 < threshold;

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

    /// <summary>The same on every device, so that a player stays in or out of the share.</summary>
    static int Hash(string text)
    {
        int even = 5381, odd = 5381;
        for (var i = 0; i < text.Length; i++)
            if (i % 2 == 0)
                even = unchecked(even * 33) ^ text[i];
            else
                odd = unchecked(odd * 33) ^ text[i];
        return unchecked(even + odd * 1566083941);
    }
}
