namespace Harbinet.Foundation;

/// <summary>
/// Hands out loggers, also to static fields that are set before anyone has decided where log lines go:
/// a logger asks the provider for its destination when it writes for the first time.
/// </summary>
public static class LogManager
{
    static ILoggerProvider loggerProvider = new NoopLoggerProvider();

    /// <summary>Whether loggers keep their own failures from the caller.</summary>
    public static bool CatchLogCalls { get; set; } = true;

    public static ILogger GetLogger(string name) => new LazyLogger(() => Safe(loggerProvider.GetLogger(name)));

    public static ILogger GetLogger(Type type, string? tag) => new LazyLogger(() => Safe(loggerProvider.GetLogger(type, tag)));

    public static ILogger GetLogger<T>() => GetLogger(typeof(T), null);

    public static ILogger GetLogger<T>(string? tag) => GetLogger(typeof(T), tag);

    public static void SetProvider(ILoggerProvider? provider) => loggerProvider = provider ?? new NoopLoggerProvider();

    static ILogger Safe(ILogger logger) => CatchLogCalls ? new SafeLogger(logger) : logger;
}
