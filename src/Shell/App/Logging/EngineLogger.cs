using Harbinet.Foundation;

namespace Zivazo;

/// <summary>From its wake-up on, every named logger writes to the engine's log.</summary>
public sealed class EngineLoggerBehaviour : Component
{
    protected override void OnWakeUp() => LogManager.SetProvider(new EngineLogProvider());
}

public sealed class EngineLogProvider : ILoggerProvider2
{
    public ILogger GetLogger(string name) => new EngineLogger(name);

    public ILogger GetLogger(Type type, string? tag) => new EngineLogger(type.Name);
}

/// <summary>Begins each line with its level, the logger's name and the time.</summary>
public sealed class EngineLogger(string? name) : ILogger
{
    public void LogFormat(LogType level, string format, params object?[] args)
    {
        var line = $"[{level}/{name} {DateTime.Now:u}] {Fill(format, args)}";
        switch (level)
        {
            case LogType.Fatal or LogType.Error:
                Log.Error(line);
                break;
            case LogType.Warning:
                Log.Warning(line);
                break;
            default:
                Log.Info(line);
                break;
        }
    }

    public void LogException(Exception exception) => Log.Exception(exception, name);

    /// <summary>A format that doesn't fit its arguments is shown as it is: the line may be the only trace of a fault.</summary>
    static string Fill(string format, object?[] args)
    {
        try
        {
            return string.Format(format, args);
        }
        catch (FormatException)
        {
            return $"{format} ({string.Join(", ", args)})";
        }
    }
}
