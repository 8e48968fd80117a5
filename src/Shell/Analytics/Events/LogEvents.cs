namespace Harbinet.Analytics.Events;

public sealed record LogIssue(string issue_message, string issue_type) : AnalyticsEvent("log", "issue")
{
    public static LogIssue GetWith(string issue_message, string issue_type) => new(issue_message, issue_type);
}

public sealed record LogBenchmark(string metric, double metric_value, string? target = null) : AnalyticsEvent("log", "benchmark")
{
    public static LogBenchmark GetWith(string metric, double metric_value, string? target = null) => new(metric, metric_value, target);
    public LogBenchmark WithTarget(string? value) => this with { target = value };
}

public sealed record LogDisconnect(string check_source, LogDisconnect_ConnType conn_type) : AnalyticsEvent("log", "disconnect")
{
    public static LogDisconnect GetWith(string check_source, LogDisconnect_ConnType conn_type) => new(check_source, conn_type);
}

public enum LogDisconnect_ConnType { none, carrier, local }

public sealed record LogReconnect(LogReconnect_ConnType conn_type, long elapsed) : AnalyticsEvent("log", "reconnect", "1-1-0")
{
    public static LogReconnect GetWith(LogReconnect_ConnType conn_type, long elapsed) => new(conn_type, elapsed);
}

public enum LogReconnect_ConnType { none, carrier, local }
