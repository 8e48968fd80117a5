namespace Harbinet.Support.BugReport;

/// <summary>A line of the game's log, for a report.</summary>
public readonly record struct LogMessage(string Condition, string Stacktrace, LogLevel Type)
{
    public int Lenght => ToString().Length;

    public override string ToString() => $"[{Type}] {Condition}\n{Stacktrace}";
}
