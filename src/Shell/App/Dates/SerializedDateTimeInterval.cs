namespace Zivazo;

/// <summary>What an event does in a stretch of its time.</summary>
public enum TimeWindowPhaseType
{
    Visibility = 0,
    Play = 1,
    Redeem = 2,
}

/// <summary>A time window as configurations write it. The fields are the keys of the configuration.</summary>
public struct SerializedDateTimeInterval
{
    public string? from;
    public string? to;

    /// <summary>Another spelling of <see cref="from"/>, and <see cref="end"/> of <see cref="to"/>.</summary>
    public string? start;
    public string? end;

    /// <summary>Names the phase of the event.</summary>
    public string? id;

    public readonly DateTime From => (string.IsNullOrEmpty(from) ? start : from).ToDateTime();

    public readonly DateTime To => (string.IsNullOrEmpty(to) ? end : to).ToDateTime();

    public readonly TimeWindowPhaseType? PhaseType => id.ToEnum<TimeWindowPhaseType>(ignoreCase: true);

    /// <summary>Neither the first nor the last moment is inside.</summary>
    public readonly bool IsInTimeWindow(DateTime utc) => From < utc && utc < To;

    /// <summary>Empty unless the window begins before it ends.</summary>
    public static implicit operator DateTimeInterval(SerializedDateTimeInterval window) =>
        window.From < window.To ? new(window.From, window.To) : default;

    public static implicit operator SerializedDateTimeInterval(DateTimeInterval interval) =>
        new() { from = interval.From.ToString("O"), to = interval.To.ToString("O") };
}
