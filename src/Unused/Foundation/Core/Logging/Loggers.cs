namespace Harbinet.Foundation;

/// <summary>Writes each line to several loggers in turn. It catches nothing.</summary>
public class CompositeLogger : ILogger
{
    public CompositeLogger(IEnumerable<ILogger> loggers)
    {
        ArgumentNullException.ThrowIfNull(loggers);
        Loggers = loggers.ToArray();
    }

    public IReadOnlyList<ILogger> Loggers { get; }

    public void LogFormat(LogType level, string format, params object?[] args)
    {
        foreach (var logger in Loggers)
            logger.LogFormat(level, format, args);
    }

    public void LogException(Exception exception)
    {
        foreach (var logger in Loggers)
            logger.LogException(exception);
    }
}
