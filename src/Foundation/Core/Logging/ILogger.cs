namespace Harbinet.Foundation;

/// <summary>How grave a log line is; a lower value is graver.</summary>
public enum LogType
{
    Fatal = 0,
    Error = 1,
    Warning = 2,
    Info = 3,
    Debug = 4,
    Verbose = 5,
}

public interface ILogger
{
    void LogFormat(LogType level, string format, params object?[] args);
    void LogException(Exception exception);
}

public interface ILoggerProvider
{
    ILogger GetLogger(string name);
}

/// <summary>A provider that wants the logging type itself, not a name made from it.</summary>
public interface ILoggerProvider2 : ILoggerProvider
{
    ILogger GetLogger(Type type, string? tag);
}

public static class ILoggerProviderExt
{
    public static ILogger GetLogger(this ILoggerProvider self, Type type, string? tag) =>
        self is ILoggerProvider2 typed ? typed.GetLogger(type, tag) : self.GetLogger($"{type.Name}/{tag}");
}
