using System.Runtime.CompilerServices;

namespace Harbinet.Foundation;

/// <summary>
/// A log line of each level, from a format with its arguments or from a message alone. A message is
/// never read as a format, so its braces are printed as they are.
/// </summary>
public static class LoggerExtension
{
    public static void Fatal(this ILogger logger, string format, params object?[] args) => logger.LogFormat(LogType.Fatal, format, args);

    [OverloadResolutionPriority(1)]
    public static void Fatal(this ILogger logger, object? message) => logger.LogFormat(LogType.Fatal, "{0}", message);

    public static void Error(this ILogger logger, string format, params object?[] args) => logger.LogFormat(LogType.Error, format, args);

    [OverloadResolutionPriority(1)]
    public static void Error(this ILogger logger, object? message) => logger.LogFormat(LogType.Error, "{0}", message);

    public static void Warning(this ILogger logger, string format, params object?[] args) =>
        logger.LogFormat(LogType.Warning, format, args);

    [OverloadResolutionPriority(1)]
    public static void Warning(this ILogger logger, object? message) => logger.LogFormat(LogType.Warning, "{0}", message);

    public static void Info(this ILogger logger, string format, params object?[] args) => logger.LogFormat(LogType.Info, format, args);

    [OverloadResolutionPriority(1)]
    public static void Info(this ILogger logger, object? message) => logger.LogFormat(LogType.Info, "{0}", message);

    public static void Debug(this ILogger logger, string format, params object?[] args) => logger.LogFormat(LogType.Debug, format, args);

    [OverloadResolutionPriority(1)]
    public static void Debug(this ILogger logger, object? message) => logger.LogFormat(LogType.Debug, "{0}", message);

    public static void Verbose(this ILogger logger, string format, params object?[] args) =>
        logger.LogFormat(LogType.Verbose, format, args);

    [OverloadResolutionPriority(1)]
    public static void Verbose(this ILogger logger, object? message) => logger.LogFormat(LogType.Verbose, "{0}", message);
}
