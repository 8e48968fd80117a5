using System.Globalization;
using Harbinet.Foundation;

namespace Harbinet.Analytics;

/// <summary>The place of a service outside the game. Nothing is sent there: what it is told goes to the log, at the lowest level.</summary>
public class OutsideService(string name)
{
    readonly ILogger logger = LogManager.GetLogger(name);

    /// <summary>Each line as it is written.</summary>
    public event Action<string>? Told;

    public void LogEvent(string eventName, params IEnumerable<(string Name, object? Value)> parameters)
    {
        var line = eventName + string.Concat(parameters.Select(static parameter =>
            string.Create(CultureInfo.InvariantCulture, $" {parameter.Name}={parameter.Value}")));
        logger.LogFormat(LogType.Verbose, "{0}", line);
        Told?.Invoke(line);
    }

    public void SetUserId(string userId) => LogEvent(nameof(SetUserId), ("id", userId));
}

public sealed class MobileAnalytics() : OutsideService("MobileAnalytics")
{
    public void SetUserProperty(string name, string value) => LogEvent(nameof(SetUserProperty), (name, value));
}

/// <summary>Hears of every exception that is reported.</summary>
public sealed class CrashReports : OutsideService, IDisposable
{
    public CrashReports() : base("CrashReports") => ExceptionHandler.Reported += RecordException;

    public void Dispose() => ExceptionHandler.Reported -= RecordException;

    public void SetCustomKey(string name, string? value) => LogEvent(nameof(SetCustomKey), (name, value));

    void RecordException(Exception error) => LogEvent(nameof(RecordException), ("type", error.GetType().Name));
}
