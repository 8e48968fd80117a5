namespace Harbinet.Foundation;

internal sealed class NoopLogger : ILogger
{
    public void LogFormat(LogType level, string format, params object?[] args) { }
    public void LogException(Exception exception) { }
}

internal sealed class NoopLoggerProvider : ILoggerProvider
{
    public ILogger GetLogger(string name) => new NoopLogger();
}

/// <summary>A value made on first use; unlike the base library's, a failed factory runs again on the next use.</summary>
internal class Lazy<T>(Func<T> factory)
{
    bool created;
    T? value;

    public Func<T> Factory { get; } = factory;

    public T Value
    {
        get
        {
            if (!created)
            {
                value = Factory();
                created = true;
            }
            return value!;
        }
    }

    public override string ToString() => $"[Lazy {Value}]";
}

internal sealed class LazyLogger(Func<ILogger> factory) : Lazy<ILogger>(factory), ILogger
{
    public void LogFormat(LogType level, string format, params object?[] args) => Value.LogFormat(level, format, args);
    public void LogException(Exception exception) => Value.LogException(exception);
}

/// <summary>Keeps a broken format text or a failing sink from disturbing the code that only wanted to log.</summary>
internal sealed class SafeLogger : ILogger
{
    public SafeLogger(ILogger wrapped)
    {
        ArgumentNullException.ThrowIfNull(wrapped);
        Wrapped = wrapped;
    }

    public ILogger Wrapped { get; }

    public void LogFormat(LogType level, string format, params object?[] args)
    {
        try
        {
            Wrapped.LogFormat(level, format, args);
        }
        catch (Exception)
        {
            // The log itself is what failed: there is nowhere left to report it.
        }
    }

    public void LogException(Exception exception)
    {
        try
        {
            Wrapped.LogException(exception);
        }
        catch (Exception)
        {
            // As above.
        }
    }
}
