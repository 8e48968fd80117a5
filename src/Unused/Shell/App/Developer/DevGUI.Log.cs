namespace Harbinet.FoundationEngine;

// The log on the screen.
public static partial class DevGUI
{
    /// <summary>More lines than any panel shows.</summary>
    const int MostLines = 500;

    static readonly Queue<LogEntry> logs = new();

    static DevGUI() => Log.MessageReceived += Capture;

    /// <summary>Lines are only kept while this is set.</summary>
    public static bool LogOnScreenEnabled { get; set; }

    public sealed record LogEntry(string Message, string StackTrace, LogLevel LogType);

    /// <param name="filter">The least grave kind of line that shows.</param>
    /// <param name="limit">The most lines that show, the latest ones.</param>
    public readonly record struct LogAreaParams(LogLevel filter, int limit, bool showStackTraces)
    {
        public static LogAreaParams Default => new(LogLevel.Info, 50, true);
    }

    public static void LogArea(Rect area) => LogArea(area, LogAreaParams.Default);

    public static void LogArea(Rect area, LogAreaParams parameters)
    {
        using (DeveloperPanel.Area(area))
            LogArea(parameters);
    }

    public static void LogArea(Rect area, ref float scrollPosition) => LogArea(area, LogAreaParams.Default, ref scrollPosition);

    public static void LogArea(Rect area, LogAreaParams parameters, ref float scrollPosition)
    {
        using (DeveloperPanel.Area(area))
        using (DeveloperPanel.Scroll(ref scrollPosition, area.Height))
            LogArea(parameters);
    }

    /// <summary>The latest line comes first.</summary>
    public static void LogArea(LogAreaParams parameters)
    {
        var alignment = DeveloperPanel.BoxAlignment;
        DeveloperPanel.BoxAlignment = TextAlignment.UpperLeft;
        foreach (var entry in Latest(parameters))
            DeveloperPanel.Box(parameters.showStackTraces && entry.StackTrace.Length > 0
                ? $"{entry.LogType}: {entry.Message}\n{entry.StackTrace}"
                : $"{entry.LogType}: {entry.Message}");
        DeveloperPanel.BoxAlignment = alignment;
    }

    /// <summary>Whether a line is at least as grave as the filter.</summary>
    public static bool Filter(LogLevel type, LogLevel filter) => Gravity(type) >= Gravity(filter);

    static int Gravity(LogLevel type) => type switch
    {
        LogLevel.Info => 0,
        LogLevel.Warning => 1,
        LogLevel.Error => 2,
        _ => 3,
    };

    static List<LogEntry> Latest(LogAreaParams parameters)
    {
        lock (logs)
            return [.. logs.Reverse().Where(entry => Filter(entry.LogType, parameters.filter)).Take(parameters.limit)];
    }

    /// <summary>Called on whichever thread writes the line.</summary>
    static void Capture(LogMessage line)
    {
        if (!LogOnScreenEnabled)
            return;
        // The text of an exception ends with its stack trace.
        var message = line.StackTrace.Length > 0 ? line.Text.Replace(line.StackTrace, "").TrimEnd() : line.Text;
        lock (logs)
        {
            logs.Enqueue(new LogEntry(message, line.StackTrace.Trim(), line.Level));
            if (logs.Count > MostLines)
                logs.Dequeue();
        }
    }
}
